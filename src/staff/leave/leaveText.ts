/*
 * Turns the two ISO days of a leave into one short text.
 */
import { formatIsoDay } from '@/core/i18n/dates'
import type { LeaveSpan } from '../records'

const wholeDay = { day: 'numeric', month: 'numeric', year: 'numeric' } as const

/** "pt., 9.10.2026" for a single day, "5.10 – 16.10.2026" for more. */
export function leaveText({ from, to }: Pick<LeaveSpan, 'from' | 'to'>): string {
  if (from === to) return formatIsoDay(from, { weekday: 'short', ...wholeDay })
  // Only the last day carries the year, also when the span crosses into a new one.
  return `${formatIsoDay(from, { day: 'numeric', month: 'numeric' })} – ${formatIsoDay(to, wholeDay)}`
}
