/*
 * Writes days and shifts as short texts, all built on `ownDayText`, so that a day reads the same
 * alone, in a period and beside a shift's hours.
 */
import { formatIsoDay } from '@/core/i18n/dates'
import { joined } from '@/core/i18n/joined'
import type { Shift } from '@/schedule/records'
import { shiftSpanText } from '@/schedule/scheduleVocabulary'

/** "sob., 2.01". */
export function ownDayText(day: string): string {
  return formatIsoDay(day, { weekday: 'short', day: 'numeric', month: 'numeric' })
}

/** "sob., 2.01 – pon., 4.01", and a single day once. */
export function ownDaysText(from: string, to: string): string {
  // Both are ISO days, so equal text means the same day.
  return from === to ? ownDayText(from) : `${ownDayText(from)} – ${ownDayText(to)}`
}

/** "sob., 2.01 · 15:00–23:30". */
export function shiftTimeText(shift: Pick<Shift, 'day' | 'start' | 'end'>): string {
  return joined(ownDayText(shift.day), shiftSpanText(shift))
}
