/*
 * Turns a person's month and its rows into the words and numbers of a timesheet. Durations come in
 * as minutes or hours and leave as decimal hours, while the wording comes from the labels passed
 * in. Nothing is kept between calls, so the same input gives the same text.
 */
import { clockText, formatIsoDay } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { minutesToTimeOfDay } from '@/core/time/timeOfDay'
import { amountCell } from '@/core/csv'
import type { ShiftSpan } from '@/schedule/records'
import { markWords } from '@/schedule/scheduleVocabulary'
import type { TimesheetDay } from '../attendance/records'
import type { TimesheetPerson, TimesheetRow } from './timesheetPeople'

const dayMinutes = 24 * 60

/** "7,50": on a paper for the wages office, in every language. */
export function decimalHours(hours: number): string {
  return amountCell(hours)
}

/** "8 godz.", "7,50 godz.": a number stays with its unit. */
function hoursText(minutes: number, labels: Labels): string {
  // Only a trailing ",00" is cut: 480 minutes give "8", 450 keep "7,50". The no-break space holds
  // the unit on the same line.
  return `${decimalHours(minutes / 60).replace(/,00$/, '')}\u00a0${labels.WD_SHEET_H}`
}

/** An end at or before the start lies on the next day. */
function plannedHoursOf({ start, end }: ShiftSpan): number {
  // From 1320 to 120 this is (120 - 1320 + 1440) % 1440 = 240, so 4 hours. Equal ends give 0,
  // which the next line turns into 24 hours.
  const minutes = (end - start + dayMinutes) % dayMinutes
  return (minutes || dayMinutes) / 60
}

export function daysText(days: number, labels: Labels): string {
  return formatPlural(labels.DAYS_CNT, { n: days })
}

/** What labour law says of somebody's month, the hours worked first. */
export function timesheetSummaryLines({ figures }: TimesheetPerson, labels: Labels): string[] {
  if (!figures) return []
  const { fact, planMinutes, absences, presumedDays } = figures
  // Gives a list of one line or none, so that a zero figure vanishes when it is spread into the
  // result.
  const hours = (key: LabelKey, minutes: number) =>
    minutes > 0 ? [fillPlaceholders(labels[key], { h: hoursText(minutes, labels) })] : []
  const overtime = [...hours('WD_SHEET_OT50', fact.ot50), ...hours('WD_SHEET_OT100', fact.ot100)]
  // The worked hours are printed even at zero. A target is left out only when it is null, so a
  // target of 0 still gets its line.
  return [
    fillPlaceholders(labels.WD_SHEET_WORKED, { h: hoursText(fact.minutes, labels) }),
    ...(fact.targetMinutes === null
      ? []
      : [fillPlaceholders(labels.WD_SHEET_TARGET, { h: hoursText(fact.targetMinutes, labels) })]),
    ...(planMinutes > 0
      ? [fillPlaceholders(labels.WD_PLAN, { p: hoursText(planMinutes, labels) })]
      : []),
    ...(overtime.length ? [`${labels.WD_SHEET_OT} ${overtime.join(', ')}`] : []),
    ...hours('WD_SHEET_EXTRA', fact.extra),
    ...hours('WD_SHEET_NIGHT', fact.night),
    ...hours('WD_SHEET_SUNDAY', fact.sunday),
    ...hours('WD_SHEET_HOLIDAY', fact.holiday),
    ...(['leave', 'sick', 'absent'] as const).flatMap((kind) =>
      absences[kind] > 0
        ? [`${labels[markWords[kind].label]}: ${daysText(absences[kind], labels)}`]
        : [],
    ),
    ...(presumedDays.length
      ? [fillPlaceholders(labels.WD_SHEET_PRESUMED, { d: daysText(presumedDays.length, labels) })]
      : []),
  ]
}

/**
 * The order decides: a corrected shift counts as adjusted even if it was also assumed or started
 * by itself.
 */
function shiftOrigin({ adjusted, assumed, autoStarted }: TimesheetDay): LabelKey {
  if (adjusted) return 'WD_ORIGIN_ADJUSTED'
  if (assumed) return 'WD_ORIGIN_ASSUMED'
  return autoStarted ? 'WD_ORIGIN_TRACE' : 'WD_ORIGIN_CLOCK'
}

/** Where a day's hours come from. */
export function originText(row: TimesheetRow, labels: Labels): string {
  switch (row.kind) {
    case 'shift':
      return labels[shiftOrigin(row.shift)]
    case 'away':
      return labels[markWords[row.mark].label]
    case 'plan':
      return labels.WD_ORIGIN_PLANNED
    case 'presumed':
      return labels.SCHED_FACT_ASSUMED
  }
}

interface DayTexts {
  start: string
  end: string
  hours: string
}

/** From when until when, and how long; nothing of a day without hours. */
export function dayTexts(row: TimesheetRow, clock = clockText): DayTexts {
  if (row.kind === 'shift') {
    // An open shift has no end to show yet, but its hours so far are still printed as the record
    // gives them.
    const { inAt, outAt, open, hours } = row.shift
    return { start: clock(inAt), end: open ? '…' : clock(outAt), hours: decimalHours(hours) }
  }
  if (row.kind !== 'plan') return { start: '', end: '', hours: '' }
  // Planned ends are minutes of the day, not moments, so they bypass `clock`.
  const { start, end } = row.span
  return {
    start: minutesToTimeOfDay(start),
    end: minutesToTimeOfDay(end),
    hours: decimalHours(plannedHoursOf(row.span)),
  }
}

/** "02.01" */
export function sheetDay(day: string): string {
  return formatIsoDay(day, { day: '2-digit', month: '2-digit' })
}
