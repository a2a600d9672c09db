/*
 * Turns workday rows into the short texts shown about them: flags for differences from the plan,
 * counts for the whole day, a caption with the source of the hours, and notes on traces and
 * corrections. The functions keep no state and take their labels from the caller. Flags and counts
 * share the same lateness and departure tests, so a threshold changed here moves both.
 */
import { clockText, formatIsoDay } from '@/core/i18n/dates'
import { durationText } from '@/core/i18n/durationText'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { deviceDay } from '@/core/time/days'
import type { TimeCorrection, WorkdayRow, WorkdaySheet } from './records'

interface AttendanceFlag {
  text: string
  tone: 'error' | 'warning' | 'info' | 'success' | ''
}

/** Nobody is late who comes within these minutes, and nobody leaves to the minute. */
const lateFrom = 5
const leavesWithin = 15

/**
 * The limit itself still passes: 5 minutes is on time, 6 is late. A missing value counts as 0.
 */
const isLate = ({ lateMin }: WorkdayRow) => (lateMin ?? 0) > lateFrom
const isLonger = ({ outDiffMin }: WorkdayRow) => (outDiffMin ?? 0) > leavesWithin
const isShorter = ({ outDiffMin }: WorkdayRow) => (outDiffMin ?? 0) < -leavesWithin

/** Where somebody's day went another way than planned. */
export function attendanceFlags(row: WorkdayRow, labels: Labels): AttendanceFlag[] {
  // The sign is dropped because the label already tells the direction: -60 reads as one hour
  // before the plan.
  const about = (label: string, minutes?: number | null) =>
    fillPlaceholders(label, { d: durationText(Math.abs(minutes ?? 0), labels) })
  const flags: (AttendanceFlag | false | undefined)[] = [
    row.noShow && { text: labels.WD_NO_SHOW, tone: 'error' },
    isLate(row) && { text: about(labels.WD_LATE, row.lateMin), tone: 'warning' },
    isLonger(row) && { text: about(labels.WD_OUT_LATER, row.outDiffMin), tone: 'info' },
    isShorter(row) && { text: about(labels.WD_OUT_EARLIER, row.outDiffMin), tone: 'warning' },
  ]
  return flags.filter((flag) => !!flag)
}

function isAsPlanned(row: WorkdayRow): boolean {
  // An assumed arrival is merely the plan repeated, so it doesn't prove that the day went to plan.
  const isPlanned = !!row.shiftId && !row.assumed && !!(row.plannedIn || row.plannedOut)
  return isPlanned && !isLate(row) && !isLonger(row) && !isShorter(row)
}

/** The day in numbers: "Spóźnienia: 2". */
export function attendanceSummary(rows: readonly WorkdayRow[], labels: Labels): AttendanceFlag[] {
  // The groups may overlap: somebody 10 minutes late who stays 20 minutes longer counts in two.
  // Whoever leaves more than 15 minutes early counts neither as planned nor as longer.
  const counts: [LabelKey, AttendanceFlag['tone'], (row: WorkdayRow) => boolean][] = [
    ['WD_SUM_OK', 'success', isAsPlanned],
    ['WD_SUM_LATE', 'warning', isLate],
    ['WD_SUM_LONGER', 'info', isLonger],
    ['WD_SUM_NO_SHOW', 'error', ({ noShow }) => !!noShow],
    ['WD_SUM_ABSENT', '', ({ absence }) => !!absence],
  ]
  return counts.flatMap(([label, tone, counted]) => {
    const count = rows.filter(counted).length
    // A count of zero leaves its text out.
    return count ? [{ text: `${labels[label]}: ${count}`, tone }] : []
  })
}

/**
 * Automatic and clocked arrivals share one label.
 */
const sourceLabels: Partial<Record<string, LabelKey>> = {
  plan: 'WORKDAY_SRC_PLAN',
  venue: 'WORKDAY_SRC_VENUE',
  clock: 'WORKDAY_SRC_CLOCK',
  auto: 'WORKDAY_SRC_CLOCK',
}

/** What was planned, or where the hours come from instead, and who marked them. */
export function attendanceCaption(
  row: WorkdayRow,
  { fromSchedule }: Pick<WorkdaySheet, 'fromSchedule'>,
  labels: Labels,
): string {
  const { plannedIn, plannedOut, inSource, inBy, outBy } = row
  // Depends on the start alone: without an end it reads "17:00–", and without a start there is no
  // plan to show.
  const planned = plannedIn && `${plannedIn}–${plannedOut}`
  // Hours count as a plan if a schedule is published, or if the person has a record that isn't
  // assumed. Otherwise the source is named before them.
  const isPlanned = fromSchedule || (!!row.shiftId && !row.assumed)
  const source = sourceLabels[inSource]
  // Somebody who marked both arrival and departure is named once.
  const names = [...new Set([inBy, outBy].filter(Boolean))].join(', ')
  return joined(
    planned && isPlanned
      ? fillPlaceholders(labels.WD_PLAN, { p: planned })
      : joined(source && labels[source], planned),
    names && fillPlaceholders(labels.WD_MARKED_BY, { n: names }),
  )
}

/** When the person was seen using the application. */
export function traceText({ traceFirstAt, traceLastAt }: WorkdayRow, labels: Labels): string {
  if (!traceFirstAt) return ''
  // The set merges equal clock texts, so a first and last trace within the same minute give one
  // time, not a range.
  const times = new Set([clockText(traceFirstAt), clockText(traceLastAt || traceFirstAt)])
  return fillPlaceholders(labels.WD_TRACE, { a: [...times].join('–') })
}

/** A moment of the day itself by its hour, a later one with its day. */
export function stampText(moment: string, businessDay: string): string {
  // The day is taken on the device's clock: for business day 2027-01-02, a stamp at 01:20 on the
  // 3rd is shown with its date.
  const day = deviceDay(new Date(moment))
  const isSameDay = day === businessDay
  return joined(!isSameDay && shortDay(day), clockText(moment))
}

export function shortDay(day: string): string {
  return formatIsoDay(day, { weekday: 'short', day: 'numeric', month: 'numeric' })
}

/** Who has set the times right, and when. */
export function correctionsText(
  { inAdj, outAdj }: WorkdayRow,
  businessDay: string,
  labels: Labels,
): string {
  // Without a correction nothing is told; one without a name gets "?" in its place.
  const told = (label: string, correction?: TimeCorrection | null) =>
    correction && `${label}: ${correction.byName || '?'}, ${stampText(correction.at, businessDay)}`
  return joined(told(labels.WD_FIXED_IN, inAdj), told(labels.WD_FIXED_OUT, outAdj))
}
