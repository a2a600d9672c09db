import { venueTimeParts } from '../i18n/dates'
import { minutesToTimeOfDay } from './timeOfDay'

type Moment = Date | string | number

/** Asked for once: the answer is slow to come, and boards want it for each of their rows. */
let deviceZone: string | undefined

/** The venue's time zone, or the device's while the venue has none. */
export function venueTimeZone(zone: string | null | undefined): string {
  if (zone?.trim()) return zone.trim()
  deviceZone ??= Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC'
  return deviceZone
}

/** The calendar day at the venue, as YYYY-MM-DD. */
export function venueDay(moment: Moment, zone: string): string {
  return venueTimeParts(moment, zone).ymd
}

/** What the clock on the venue's wall shows: "09:05". */
export function venueClock(moment: Moment, zone: string): string {
  return minutesToTimeOfDay(venueTimeParts(moment, zone).minutes)
}

/** The same for a value that may be missing or no date at all: an empty text then. */
export function formatVenueClock(value: Moment | null | undefined, zone: string): string {
  if (value === null || value === undefined || value === '') return ''
  const moment = new Date(value)
  return Number.isNaN(moment.getTime()) ? '' : venueClock(moment, zone)
}

/** A time as "HH:MM", whether the server sends a time of day ("8:05:00") or a moment. */
export function timeOfDayText(value: Moment | null | undefined, zone?: string | null): string {
  const timeOfDay = typeof value === 'string' && /^\d{1,2}:\d{2}/.exec(value)?.[0]
  return timeOfDay ? timeOfDay.padStart(5, '0') : formatVenueClock(value, venueTimeZone(zone))
}

/** How far the zone is ahead of UTC at this moment, in whole minutes (as ms). */
function zoneOffsetMs(moment: Date, zone: string): number {
  const { ymd, hh, mm } = venueTimeParts(moment, zone)
  const [year = 0, month = 1, day = 1] = ymd.split('-').map(Number)
  return Date.UTC(year, month - 1, day, hh, mm) - Math.floor(moment.getTime() / 60_000) * 60_000
}

/**
 * The moment at which the clock on the venue's wall shows this day and time; null for no time. In autumn
 * an hour comes twice: `known` is the one that is meant, if the clock shows the same then.
 */
export function venueDateTime(
  day: string,
  time: string,
  zone: string,
  known?: Moment,
): Date | null {
  const date = /^(\d{4})-(\d{2})-(\d{2})$/.exec(day)
  const clock = /^(\d{1,2}):(\d{2})/.exec(time)
  if (!date || !clock) return null
  if (known && venueDay(known, zone) === day && venueClock(known, zone) === time) {
    return new Date(known)
  }
  const [year = 0, month = 1, dayOfMonth = 1] = date.slice(1).map(Number)
  const asIfUtc = Date.UTC(year, month - 1, dayOfMonth, Number(clock[1]), Number(clock[2]))
  // The offset may change between the guess and the moment itself, on the days the clocks change.
  const firstOffset = zoneOffsetMs(new Date(asIfUtc), zone)
  const guess = new Date(asIfUtc - firstOffset)
  const offset = zoneOffsetMs(guess, zone)
  const moment = offset === firstOffset ? guess : new Date(asIfUtc - offset)
  return Number.isNaN(moment.getTime()) ? null : moment
}
