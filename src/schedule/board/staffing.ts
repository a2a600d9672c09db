import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { labelText, type Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import {
  scheduleSkills,
  type DayCoverage,
  type ScheduleDay,
  type ScheduleSkill,
  type Shift,
  type ShiftSpan,
} from '../records'
import { functionWords, planWords, shiftSpanText } from '../scheduleVocabulary'

/** Nobody has it yet, and somebody still can. */
export function isOpen({ userId, started }: Shift): boolean {
  return !userId && !started
}

/** How long the open shifts of each function are, in minutes. */
export function openMinutes(shifts: readonly Shift[]): { skill: ScheduleSkill; minutes: number }[] {
  const open = shifts.filter(isOpen)
  return scheduleSkills
    .map((skill) => ({ skill, minutes: minutesOf(open.filter((shift) => shift.skill === skill)) }))
    .filter(({ minutes }) => minutes > 0)
}

export function minutesOf(spans: readonly ShiftSpan[]): number {
  return spans.reduce((sum, { start, end }) => sum + end - start, 0)
}

/** What full time is in these days: for a holiday on a Saturday another day is free. */
export function fullTimeMinutes(days: readonly ScheduleDay[]): number {
  return days.reduce((sum, { weekday, holiday }) => {
    if (weekday < 5) return sum + (holiday ? 0 : 480)
    return sum - (weekday === 5 && holiday ? 480 : 0)
  }, 0)
}

/** So many people in full time would do it: "0,2". */
export function fullTimeText(minutes: number, norm: number): string {
  return formatNumber(norm > 0 ? minutes / norm : 0, { min: 1, max: 1 })
}

export function holidayText(labels: Labels, { holiday, holidayName }: ScheduleDay): string {
  if (!holiday) return ''
  return holiday === 'OTHER' ? (holidayName ?? '') : labelText(labels, `HOLIDAY_${holiday}`)
}

/** "Załoga 3/4 · brakuje: 18:00–22:00". */
export function coverageText(labels: Labels, coverage: DayCoverage): string {
  const { skill, planned, needed, missing } = coverage
  const text = `${labels[planWords[skill].label]} ${planned}/${needed}`
  return missing.length ? `${text} · ${missingText(labels, missing)}` : text
}

/** One line for each function that somebody is missing for. */
export function missingFunctions(labels: Labels, { funcs }: DayCoverage): string[] {
  return (funcs ?? [])
    .filter(({ missing }) => missing.length)
    .map(({ skill, missing }) => {
      return `${labels[functionWords[skill].label]} — ${missingText(labels, missing)}`
    })
}

function missingText(labels: Labels, spans: readonly ShiftSpan[]): string {
  const listed = spans.map((span) => shiftSpanText(span)).join(', ')
  return fillPlaceholders(labels.SCHED_COVER_MISSING, { s: listed })
}
