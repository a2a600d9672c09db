import { venueDateTime, venueDay } from './venueTime'

/**
 * A moment (ms) from whatever the server sends for a time: a moment, or a time of day such as
 * "13:30", which means today on the venue's wall. Null when it says no time at all.
 */
export function parseVenueTime(
  value: Date | number | string | null | undefined,
  zone: string,
  now: Date | number = Date.now(),
): number | null {
  if (value === null || value === undefined || value === '') return null
  const timeOfDay = typeof value === 'string' && /^(\d{1,2}:\d{2})(:\d{2})?$/.exec(value)?.[1]
  const moment = timeOfDay ? venueDateTime(venueDay(now, zone), timeOfDay, zone) : value
  const time = new Date(moment ?? Number.NaN).getTime()
  return Number.isNaN(time) ? null : time
}
