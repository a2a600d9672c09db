import { addDays } from '../time/days'
import { formatIsoDay } from './dates'
import type { Labels } from './labels'

/** Monday is 0. */
export const weekdays = [0, 1, 2, 3, 4, 5, 6]

/** Monday first, as people and the server count the days of a week. */
export function weekdayNames(labels: Labels): string[] {
  return [
    labels.DOW_MON,
    labels.DOW_TUE,
    labels.DOW_WED,
    labels.DOW_THU,
    labels.DOW_FRI,
    labels.DOW_SAT,
    labels.DOW_SUN,
  ]
}

/** "pon." for 0. */
export function shortWeekday(weekday: number): string {
  // Any Monday will do.
  return formatIsoDay(addDays('2026-10-05', weekday), { weekday: 'short' })
}

/** "Poniedziałek, Środa" for "0,2"; numbers that are no weekday are left out. */
export function weekdaysText(labels: Labels, weekdays: string | null | undefined): string {
  const names = weekdayNames(labels)
  const listed = (weekdays ?? '').split(',').filter((day) => day.trim())
  return listed.flatMap((day) => names[Number(day)] ?? []).join(', ')
}
