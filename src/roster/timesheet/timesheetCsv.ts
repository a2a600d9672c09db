/*
 * Builds one CSV text holding two tables, the sums per person and then every person's days.
 * Headings and cells are matched by position alone: summaryRow follows summaryHead, and dayRows
 * follows dayHead, so a column has to be added or moved in both. Free text such as names goes
 * through textCell, and amounts through amountCell.
 */
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { roleLabels } from '@/core/session/roles'
import { amountCell, csvText, textCell } from '@/core/csv'
import { inputClock } from '../attendance/inputClock'
import { timesheetDayRows, type TimesheetPerson } from './timesheetPeople'
import { dayTexts, originText } from './timesheetTexts'

/**
 * 465 minutes become 7.75. A missing figure is passed on as null, not as 0, so that unknown isn't
 * reported as nothing worked.
 */
const inHours = (minutes: number | null | undefined) =>
  amountCell(typeof minutes === 'number' ? minutes / 60 : null)

/**
 * Zero days are written as "0"; only an unknown count leaves the cell empty.
 */
const counted = (days: number | undefined) => (days === undefined ? '' : String(days))

function summaryRow({ name, role, record, figures }: TimesheetPerson, labels: Labels): string[] {
  // Without schedule figures every field here is undefined and takes the unknown path. The
  // recorded days and hours fall back to 0 instead, as no record means none were recorded.
  const { fact, planMinutes, absences, presumedDays } = figures ?? {}
  return [
    textCell(name),
    textCell(labels[roleLabels[role]]),
    String(record?.daysWorked ?? 0),
    amountCell(record?.hours ?? 0),
    inHours(fact?.minutes),
    inHours(fact?.targetMinutes),
    inHours(planMinutes),
    inHours(fact?.ot50),
    inHours(fact?.ot100),
    inHours(fact?.extra),
    inHours(fact?.night),
    inHours(fact?.sunday),
    inHours(fact?.holiday),
    counted(absences?.leave),
    counted(absences?.sick),
    counted(absences?.absent),
    counted(presumedDays?.length),
  ]
}

function dayRows(person: TimesheetPerson, labels: Labels): string[][] {
  return timesheetDayRows(person).map((row) => {
    // The clock format is passed in here, while the printed sheet uses the default of dayTexts.
    const { start, end, hours } = dayTexts(row, inputClock)
    const isApproved = row.kind === 'shift' && row.shift.approved
    return [
      textCell(person.name),
      textCell(labels[roleLabels[person.role]]),
      row.day,
      start,
      end,
      hours,
      textCell(originText(row, labels)),
      isApproved ? labels.YES : '',
    ]
  })
}

/** A month for the wages office: everybody's sums, then every day. */
export function timesheetCsv(
  people: readonly TimesheetPerson[],
  { monthText, venueName }: { monthText: string; venueName: string | null | undefined },
  labels: Labels,
): string {
  // Seventeen headings, in the same order as the cells of summaryRow.
  const summaryHead = [
    labels.SCHED_PERSON,
    labels.ROLE,
    labels.WD_XLS_REC_DAYS,
    labels.WD_XLS_REC_H,
    labels.WD_XLS_WORKED_H,
    labels.WD_XLS_TARGET_H,
    labels.WD_XLS_PLAN_H,
    labels.WD_XLS_OT50_H,
    labels.WD_XLS_OT100_H,
    labels.WD_XLS_EXTRA_H,
    labels.WD_XLS_NIGHT_H,
    labels.WD_XLS_SUNDAY_H,
    labels.WD_XLS_HOLIDAY_H,
    labels.WD_XLS_LEAVE_D,
    labels.WD_XLS_SICK_D,
    labels.WD_XLS_ABSENT_D,
    labels.WD_XLS_PRESUMED_D,
  ]
  const dayHead = [
    labels.SCHED_PERSON,
    labels.ROLE,
    labels.WD_SHEET_DAY,
    labels.WT_DAY_START,
    labels.WT_DAY_END,
    labels.WD_SHEET_HOURS,
    labels.WD_SHEET_ORIGIN,
    labels.WD_SHEET_APPROVED,
  ]
  // The empty arrays are the blank lines between the parts. The venue's line is left out without a
  // name, and the hint appears only if at least one person has schedule figures.
  return csvText([
    [textCell(joined(labels.WD_SHEET_TITLE, monthText))],
    ...(venueName ? [[textCell(venueName)]] : []),
    [],
    [labels.WD_XLS_SUMMARY],
    summaryHead,
    ...people.map((person) => summaryRow(person, labels)),
    ...(people.some(({ figures }) => figures) ? [[labels.WD_SHEET_KP_HINT]] : []),
    [],
    [labels.WD_XLS_DAYS],
    dayHead,
    ...people.flatMap((person) => dayRows(person, labels)),
  ])
}
