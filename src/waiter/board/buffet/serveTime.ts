import { venueTimeParts } from '@/core/i18n/dates'
import { timeOfDayMinutes } from '@/core/time/timeOfDay'

/** A dish is carried out this long before it is served. */
const minutesAhead = 45
/** Until four in the morning a service belongs to the evening before. */
const nightEndsAt = 4 * 60
const minute = 60_000

function minutesOfService(minutesOfDay: number): number {
  return minutesOfDay < nightEndsAt ? minutesOfDay + 24 * 60 : minutesOfDay
}

/** Minutes into the service for "HH:MM"; null for what is no time of day. */
function serviceMinutes(serveAt: string): number | null {
  const minutes = timeOfDayMinutes(serveAt)
  return minutes === null ? null : minutesOfService(minutes)
}

function isMoment(serveAt: string): boolean {
  return /^\d{4}-\d{2}-\d{2}T/.test(serveAt)
}

/** Puts dishes in the order in which they are served; those without a time are wanted now. */
export function serveSortKey(serveAt: string | null | undefined): number {
  if (!serveAt) return -1
  const time = isMoment(serveAt) ? Date.parse(serveAt) : (serviceMinutes(serveAt) ?? NaN) * minute
  return Number.isNaN(time) ? -1 : time
}

/** Whether it is time to carry the dish out: from 45 minutes before it is served. */
export function isServeDue(
  serveAt: string | null | undefined,
  now: number,
  timeZone: string,
): boolean {
  if (!serveAt) return true
  if (isMoment(serveAt)) return !(Date.parse(serveAt) - minutesAhead * minute > now)
  const serve = serviceMinutes(serveAt)
  if (serve === null) return true
  return minutesOfService(venueTimeParts(now, timeZone).minutes) >= serve - minutesAhead
}
