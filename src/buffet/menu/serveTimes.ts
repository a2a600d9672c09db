import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { minutesToTimeOfDay, timeOfDayMinutes } from '@/core/time/timeOfDay'
import { timeOfDayText } from '@/core/time/venueTime'
import type { BuffetItem } from './records'

const day = 24 * 60
/** A dish is on the table at most so long before its event begins. */
const earliest = -180

/** Minutes from the event's time to a time of day that somebody typed; null for no time. */
export function serveOffset(eventTime: string, typed: string): number | null {
  const start = timeOfDayMinutes(eventTime)
  const serve = timeOfDayMinutes(typed)
  if (start === null || serve === null) return null
  const offset = serve - start
  if (offset < earliest) return offset + day
  // The event begins after midnight, and the dish stands there before.
  return offset >= day + earliest ? offset - day : offset
}

type Served = Partial<Pick<BuffetItem, 'serveOffsetEffective' | 'serveOffsetMin' | 'serveAt'>>

const offsetOf = ({ serveOffsetEffective, serveOffsetMin }: Served) =>
  serveOffsetEffective ?? serveOffsetMin ?? null

/** When the dish has to stand on the table; empty where the event has no time. */
export function serveTime(eventTime: string, dish: Served): string {
  const start = timeOfDayMinutes(eventTime)
  return start === null ? '' : minutesToTimeOfDay(start + (offsetOf(dish) ?? 0))
}

/** "na 19:00", "na 01:30 · po północy". */
export function serveText(labels: Labels, eventTime: string, dish: Served): string {
  const start = timeOfDayMinutes(eventTime)
  if (start === null) return ''
  const offset = offsetOf(dish)
  const time = offset === null ? timeOfDayText(dish.serveAt) : serveTime(eventTime, dish)
  if (!time) return ''
  const text = fillText(labels.BUFFET_SERVE_AT, { '%t': time })
  const isLate = offset !== null && start + offset >= day
  return isLate ? `${text} · ${labels.EVENT_AFTER_MIDNIGHT}` : text
}
