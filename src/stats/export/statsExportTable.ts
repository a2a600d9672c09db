/*
 * Turns the report of the tab that is shown into one flat table. The switch on the tab narrows the
 * type of the report and picks a list of columns; tableOf then reads headers, cells and numeric
 * positions from that same list, which keeps the three aligned. Most amounts and counts leave as
 * raw numbers, to be formatted by whoever writes the table, while overtime, lateness and absences
 * leave as finished texts.
 */
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { weekdayNames } from '@/core/i18n/weekdays'
import { roleLabels } from '@/core/session/roles'
import { absenceText, costlessText, latenessText, overtimeText } from '../labour/staffTexts'
import { classLook } from '../menu/menuClasses'
import { isGrossAmongNet } from '../priceBasis'
import type { TabReport } from '../tabReports'

/**
 * Each row has as many cells as there are headers, in the same order, and numeric holds zero-based
 * indexes into both.
 */
interface ExportTable {
  headers: string[]
  rows: (string | number)[][]
  /** Positions of the columns of numbers. */
  numeric: number[]
}

/**
 * The cell function gets the whole row. The mark "number" is set by hand and isn't checked against
 * what the cell returns: the labour cost column bears it and can still give a text.
 */
type Column<Row> = [header: LabelKey, cell: (row: Row) => string | number, kind?: 'number']

/** What a tab hands over to a spreadsheet or a printer; nothing where it has no one table. */
export function statsExportTable(shown: TabReport, labels: Labels): ExportTable | undefined {
  // Generic over the row, so the cells of each case are type-checked against the rows of its own
  // report. Without rows the headers and numeric positions still come out.
  function tableOf<Row>(rows: readonly Row[], columns: Column<Row>[]): ExportTable {
    // For the sales columns the kinds are undefined, "number" and "number", so numeric becomes [1,
    // 2].
    return {
      headers: columns.map(([header]) => labels[header]),
      rows: rows.map((row) => columns.map(([, cell]) => cell(row))),
      numeric: columns.flatMap(([, , kind], index) => (kind ? [index] : [])),
    }
  }

  switch (shown.tab) {
    case 'sales':
      return tableOf(shown.report.byDay, [
        ['STATS_DAY', ({ day }) => day],
        ['STATS_REVENUE', ({ revenue }) => revenue, 'number'],
        ['STATS_BILLS', ({ bills }) => bills, 'number'],
      ])
    case 'menu':
      return tableOf(shown.report.items, [
        ['WRITEOFF_ITEM', ({ name }) => name],
        ['STATS_CLASS', ({ klass }) => labels[classLook(klass).label]],
        ['STATS_UNITS_SOLD', ({ units }) => units, 'number'],
        ['STATS_PRICE', ({ price }) => price, 'number'],
        ['STATS_COST', ({ unitCost }) => unitCost, 'number'],
        ['STATS_MARGIN', ({ marginPct }) => marginPct, 'number'],
        ['STATS_CONTRIBUTION', ({ contribution }) => contribution, 'number'],
      ])
    case 'variance':
      return tableOf(shown.report.variance.items, [
        ['WRITEOFF_ITEM', ({ name }) => name],
        ['STATS_UNIT', ({ unit }) => unit],
        ['STATS_DELTA', ({ delta }) => delta, 'number'],
        ['STATS_VALUE', ({ value }) => value, 'number'],
      ])
    case 'kds':
      return tableOf(shown.report.byItem, [
        ['WRITEOFF_ITEM', ({ name }) => name],
        ['STATS_UNITS_SOLD', ({ count }) => count, 'number'],
        ['STATS_PREP_TIME', ({ prepMin }) => prepMin, 'number'],
      ])
    case 'labor':
      // costlessText gives an empty string for somebody whose work has a cost, and only then does
      // || go on to the number; a cost of 0 therefore stays 0 where there is a rate.
      return tableOf(shown.report.staff, [
        ['SCHED_PERSON', ({ name }) => name],
        ['VENUE_ROLE', ({ role }) => labels[roleLabels[role]]],
        ['STATS_HOURS', ({ hours }) => hours, 'number'],
        ['WD_SHEET_OT', ({ overtimeMinutes }) => overtimeText(overtimeMinutes)],
        ['WD_SUM_LATE', latenessText],
        ['WD_SUM_ABSENT', (person) => absenceText(labels, person)],
        ['STATS_LABOR_COST', (person) => costlessText(labels, person) || person.cost, 'number'],
        ['GUEST_TIP', ({ tips }) => tips ?? 0, 'number'],
      ])
    case 'reservations': {
      // Indexed by dow below; a number beyond the list gives an empty cell.
      const weekdays = weekdayNames(labels)
      return tableOf(shown.report.byDow, [
        ['STATS_DOW', ({ dow }) => weekdays[dow] ?? ''],
        ['STATS_RES_BOOKINGS', ({ bookings }) => bookings, 'number'],
        ['STATS_RES_NOSHOW', ({ noshow }) => noshow, 'number'],
      ])
    }
    case 'network': {
      // The report is kept whole because isGrossAmongNet needs it beside the single venue.
      const { report } = shown
      const grossNote = ` (${labels.STATS_BASIS_ROW_NO_VAT})`
      return tableOf(report.venues, [
        ['VENUE', (venue) => venue.name + (isGrossAmongNet(report, venue) ? grossNote : '')],
        ['STATS_REVENUE', ({ revenue }) => revenue, 'number'],
        ['STATS_BILLS', ({ bills }) => bills, 'number'],
        ['STATS_FOOD_COST', ({ foodCostPct }) => foodCostPct, 'number'],
        ['STATS_LABOR_COST', ({ laborPct }) => laborPct, 'number'],
        ['STATS_PRIME_COST', ({ primeCostPct }) => primeCostPct, 'number'],
        ['STATS_LOSSES', ({ lossPct }) => lossPct, 'number'],
      ])
    }
    default:
      return undefined
  }
}
