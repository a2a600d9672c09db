/*
 * Lays out one day's cash report as a title, a summary line and four tables, and hands them to
 * printReport: takings by payment method, by person, the counted drawers, and takings by source.
 * Texts come from cashTexts and the people's rows from cashRows. Nothing is added up here; the
 * figures are those of the report.
 */
import { clockText, formatIsoDay } from '@/core/i18n/dates'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { printReport } from '@/device/print/papers/printReport'
import { cashRows } from './cashRows'
import {
  differenceText,
  methodText,
  receiptsText,
  refundLines,
  sourceText,
  tipsLine,
} from './cashTexts'
import type { CashReport } from './records'

const wholeDay = { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' } as const

/** The day's takings on paper, for the folder in the office. */
export function printCashReport(
  report: CashReport,
  labels: Labels,
  money: (amount: number | null | undefined) => string,
) {
  // The methods listed in the report set both the rows of the first table and the middle columns
  // of the second, in the same order.
  const { date, methods, totals, reconciliations, bySource } = report
  const { CASH_REPORT_PERSON, CASH_REPORT_TOTAL, CASH_REPORT_DRAWER } = labels
  const drawer = `${CASH_REPORT_DRAWER}: ${money(totals.cashExpected)}`
  // Numeric columns are numbered from 0, the name being column 0. With two payment methods the
  // second table has [1, 2, 3, 4] as numeric: both methods, the total and the drawer. Header and
  // rows must keep that order. In the table of counts a matching drawer has an empty difference
  // text, so money(0) is printed in its place.
  printReport(
    `${labels.CASH_REPORT_TITLE} — ${formatIsoDay(date, wholeDay)}`,
    joined(`${CASH_REPORT_TOTAL}: ${money(totals.amount)}`, receiptsText(totals.count, labels)),
    [
      {
        columns: [labels.GUEST_PAY_METHOD, CASH_REPORT_TOTAL, labels.CASH_REPORT_RECEIPTS],
        numericCols: [1, 2],
        rows: methods.map((code) => {
          // A method may be listed without having an entry in the totals; it is then printed with
          // an amount and a count of 0.
          const { amount = 0, count = 0 } = totals.byMethod[code] ?? {}
          return [methodText(code, labels), money(amount), count]
        }),
        note: joined(
          drawer,
          ...refundLines(report, labels, money),
          tipsLine(report, labels, money),
        ),
      },
      {
        heading: CASH_REPORT_PERSON,
        columns: [
          CASH_REPORT_PERSON,
          ...methods.map((code) => methodText(code, labels)),
          CASH_REPORT_TOTAL,
          CASH_REPORT_DRAWER,
        ],
        numericCols: [...methods, 'total', 'drawer'].map((_column, index) => index + 1),
        rows: cashRows(report, labels).map(({ name, byMethod, amount, cashExpected }) => [
          name,
          ...methods.map((code) => (byMethod[code]?.amount ? money(byMethod[code].amount) : '—')),
          money(amount),
          money(cashExpected),
        ]),
      },
      {
        heading: labels.CASH_REPORT_RECONCILED,
        columns: [
          CASH_REPORT_PERSON,
          labels.CASH_CLOSE_EXPECTED,
          labels.CASH_CLOSE_COUNTED,
          labels.STATS_DELTA,
          labels.CASH_CLOSE_NOTE,
        ],
        numericCols: [1, 2, 3],
        rows: reconciliations.map((close) => [
          `${close.name} (${clockText(close.at)})`,
          money(close.expectedCash),
          money(close.countedCash),
          differenceText(close, money) || money(0),
          close.note ?? '',
        ]),
      },
      {
        heading: labels.CASH_REPORT_BY_SOURCE,
        columns: [labels.CASH_REPORT_BY_SOURCE, CASH_REPORT_TOTAL],
        numericCols: [1],
        rows: bySource.map(({ source, amount }) => [sourceText(source, labels), money(amount)]),
      },
    ],
    labels.PRINT_PDF,
  )
}
