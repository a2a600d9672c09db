/*
 * Lays out the month as a printed report, one section per person with a row per day and the sums
 * in a note below. personSection does the wording through the shared timesheet texts, and
 * printTimesheet chooses whom to print and whether signature lines are added.
 */
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { roleLabels } from '@/core/session/roles'
import { printReport, type ReportSection } from '@/device/print/papers/printReport'
import { timesheetDayRows, type TimesheetPerson } from './timesheetPeople'
import {
  dayTexts,
  daysText,
  decimalHours,
  originText,
  sheetDay,
  timesheetSummaryLines,
} from './timesheetTexts'

function personSection(person: TimesheetPerson, labels: Labels): ReportSection {
  const { name, role, record } = person
  // Stays empty for somebody without recorded attendance. The note then drops it, so no blank line
  // is left above the summary.
  const total =
    record &&
    joined(
      `${labels.WD_SHEET_TOTAL}: ${decimalHours(record.hours)} ${labels.WD_SHEET_H}`,
      daysText(record.daysWorked, labels),
    )
  // The cells of each row follow the order of columns, and numericCols counts from zero, so 3 is
  // the hours. Moving a column means changing all three.
  return {
    heading: joined(name, labels[roleLabels[role]]),
    count: false,
    columns: [
      labels.WD_SHEET_DAY,
      labels.WT_DAY_START,
      labels.WT_DAY_END,
      labels.WD_SHEET_HOURS,
      labels.WD_SHEET_ORIGIN,
      labels.WD_SHEET_APPROVED,
    ],
    numericCols: [3],
    rows: timesheetDayRows(person).map((row) => {
      const { start, end, hours } = dayTexts(row)
      // Only a recorded shift can be approved. The check of kind also lets the compiler accept
      // reading shift.
      const isApproved = row.kind === 'shift' && row.shift.approved
      return [
        sheetDay(row.day),
        start || '—',
        end || '—',
        hours,
        originText(row, labels),
        isApproved ? '✓' : '',
      ]
    }),
    note: [total, joined(...timesheetSummaryLines(person, labels))].filter(Boolean).join('\n'),
  }
}

/** The month on paper; one person's sheet has room for the signatures. */
export function printTimesheet(
  people: readonly TimesheetPerson[],
  monthText: string,
  labels: Labels,
  onlyFor?: TimesheetPerson,
) {
  // When onlyFor is given, people is ignored. A print of everybody gets no signature lines.
  const printed = onlyFor ? [onlyFor] : people
  const signs = onlyFor ? [labels.WD_SIGN_EMPLOYEE, labels.WD_SIGN_EMPLOYER] : undefined
  printReport(
    joined(labels.WD_SHEET_TITLE, onlyFor?.name, monthText),
    labels.WD_SHEET_PRINT_SUB,
    printed.map((person) => ({ ...personSection(person, labels), signs })),
    labels.PRINT_PDF,
  )
}
