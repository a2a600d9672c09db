import { venueTimeParts } from '../i18n/dates'
import { addDays } from './days'
import { venueDateTime } from './venueTime'

/** A service that outlasts midnight is over by then. */
const nightEndsAt = 4

/** The working day as the venue counts it: until the small hours it is still the evening before. */
export function workingDay(now: number, zone: string): string {
  const { ymd, hh } = venueTimeParts(now, zone)
  return hh < nightEndsAt ? addDays(ymd, -1) : ymd
}

/**
 * A moment (ms) from whatever the server sends for a time: a moment, or a time of day such as
 * "13:30", which means that time of the working day. Half past midnight comes after its evening.
 * Null when it says no time at all.
 */
export function parseVenueTime(
  value: Date | number | string | null | undefined,
  zone: string,
  day = workingDay(Date.now(), zone),
): number | null {
  if (value === null || value === undefined || value === '') return null
  const timeOfDay = typeof value === 'string' && /^(\d{1,2}:\d{2})(:\d{2})?$/.exec(value)?.[1]
  const date = timeOfDay && Number.parseInt(timeOfDay) < nightEndsAt ? addDays(day, 1) : day
  const moment = timeOfDay ? venueDateTime(date, timeOfDay, zone) : value
  const time = new Date(moment ?? Number.NaN).getTime()
  return Number.isNaN(time) ? null : time
}
