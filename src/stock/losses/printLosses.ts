/*
 * Arranges write-offs as report sections and passes them to printReport, dated with the current
 * day. For losses, the sums of the report come first and the full history last; consumables have
 * just the one table. The sums are taken from the report as they are and not added up from the
 * history, so the two may cover different periods. Labels come in from the caller, while dates are
 * written the Polish way.
 */
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { printReport, type ReportSection } from '@/device/print/papers/printReport'
import type { WriteOff, WriteoffReport } from './records'
import { lossLabel, lossTypes, paperDay, paperMoment, writeOffAuthor } from './writeOffTexts'

/** The report's sums, if somebody has looked at it, and every loss below them. */
export function printLosses(
  labels: Labels,
  history: readonly WriteOff[],
  report: WriteoffReport | undefined,
) {
  // The cells of a row follow the order of the columns. numericCols counts from 0, so 3 and 4 are
  // quantity and cost; a new column before them shifts both.
  const losses: ReportSection = {
    heading: labels.WRITEOFF_HISTORY,
    columns: [
      labels.PO_DOC_DATE,
      labels.WRITEOFF_TYPE,
      labels.WRITEOFF_PICK_ITEM,
      labels.WRITEOFF_QTY,
      labels.WRITEOFF_COST,
      labels.WRITEOFF_BY,
      labels.WRITEOFF_COMMENT,
    ],
    numericCols: [3, 4],
    rows: history.map((loss) => [
      paperMoment(loss.createdAt),
      lossLabel(labels, loss.type),
      loss.name,
      `${loss.quantity} ${loss.unit}`,
      formatMoney(loss.costValue),
      loss.createdByName,
      loss.comment,
    ]),
  }
  // Without a report the history is the only section.
  const sections = [...(report ? reportSections(labels, report) : []), losses]
  printReport(labels.WRITEOFF_TITLE, paperDay(Date.now()), sections, labels.PRINT_PDF)
}

function reportSections(labels: Labels, report: WriteoffReport): ReportSection[] {
  const { days, totals, byItem, byPerson } = report
  // The period comes from the report's own days, so it fits the sums even if another one has been
  // chosen since.
  const period = `${labels.WRITEOFF_PERIOD}: ${formatPlural(labels.DAYS_CNT, { n: days })}`
  // The heading serves twice, as the title of the section and as the name of its first column.
  const sums = (heading: string, rows: WriteoffReport['byItem']): ReportSection => ({
    heading,
    columns: [heading, labels.WRITEOFF_COUNT, labels.WRITEOFF_COST],
    numericCols: [1, 2],
    rows: rows.map(({ name, count, cost }) => [name, count, formatMoney(cost)]),
  })
  return [
    {
      columns: [
        labels.WRITEOFF_TYPE,
        labels.WRITEOFF_COUNT,
        labels.WRITEOFF_COST,
        labels.WRITEOFF_SALE,
      ],
      numericCols: [1, 2, 3],
      rows: lossTypes.flatMap((type) => {
        // Types without a total give no row. A shortage with a count of 0 is left out as well,
        // whereas waste and staff are listed even with 0. Returning an empty array lets flatMap
        // drop the row.
        const total = totals[type]
        if (!total || (type === 'shortage' && !total.count)) return []
        const { count, cost, sale } = total
        return [[lossLabel(labels, type), count, formatMoney(cost), formatMoney(sale)]]
      }),
      note: joined(period, `${labels.WRITEOFF_COST}: ${formatMoney(totals.all.cost)}`),
    },
    sums(labels.WRITEOFF_PICK_ITEM, byItem),
    sums(labels.WRITEOFF_BY, byPerson),
  ]
}

/** Who took which consumables from the store. */
export function printSupplies(labels: Labels, history: readonly WriteOff[]) {
  // Unlike the list of losses, this one names the station next to the person, through
  // writeOffAuthor. Quantity and cost are columns 2 and 3 here, as there is no type.
  const issues: ReportSection = {
    columns: [
      labels.PO_DOC_DATE,
      labels.SUPPLY_MATERIAL,
      labels.SUPPLY_QTY,
      labels.WRITEOFF_COST,
      labels.WRITEOFF_BY,
      labels.SUPPLY_NOTE,
    ],
    numericCols: [2, 3],
    rows: history.map((issue) => [
      paperMoment(issue.createdAt),
      issue.name,
      `${issue.quantity} ${issue.unit}`,
      formatMoney(issue.costValue),
      writeOffAuthor(issue),
      issue.comment,
    ]),
  }
  printReport(labels.SUPPLY_TITLE, paperDay(Date.now()), [issues], labels.PRINT_PDF)
}
