import type { Venue } from '../server/world.ts'

/** Guests who stay past midnight still belong to the evening before. */
const dayTurnsAt = '04:00'

type Clock = Record<'day' | 'time', Intl.DateTimeFormat>

/** Making one takes much longer than asking it. */
const clocks = new Map<string, Clock>()

function clockOf(timeZone: string): Clock {
  const known = clocks.get(timeZone)
  if (known) return known
  const clock = {
    day: new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short' }),
    time: new Intl.DateTimeFormat('sv-SE', { timeZone, timeStyle: 'short' }),
  }
  clocks.set(timeZone, clock)
  return clock
}

/** A moment's calendar day on the venue's own clock, as YYYY-MM-DD. */
export function venueDay({ timeZone }: Pick<Venue, 'timeZone'>, moment = new Date()): string {
  return clockOf(timeZone).day.format(moment)
}

/** The same moment's time of day, as HH:MM. */
export function venueTime({ timeZone }: Pick<Venue, 'timeZone'>, moment = new Date()): string {
  return clockOf(timeZone).time.format(moment)
}

/** Turns by the clock on the wall, also on the nights that are an hour longer or shorter. */
export function businessDay(venue: Pick<Venue, 'timeZone'>, moment = new Date()): string {
  const day = venueDay(venue, moment)
  return venueTime(venue, moment) < dayTurnsAt ? dayLater(day, -1) : day
}

/** 0 is Monday. The day is a calendar day, YYYY-MM-DD. */
export function weekdayOf(day: string): number {
  return (new Date(day).getUTCDay() + 6) % 7
}

/** The calendar day so many days later, or earlier. */
export function dayLater(day: string, days: number): string {
  const date = new Date(day)
  date.setUTCDate(date.getUTCDate() + days)
  return date.toISOString().slice(0, 10)
}

/** The moment at which the venue's clock shows this time of a calendar day. */
export function momentAt(venue: Pick<Venue, 'timeZone'>, day: string, time: string): Date {
  const wanted = Date.parse(`${day}T${time}:00Z`)
  const shownAt = (moment: Date) =>
    Date.parse(`${venueDay(venue, moment)}T${venueTime(venue, moment)}:00Z`)
  const guess = new Date(wanted + wanted - shownAt(new Date(wanted)))
  // On the nights when the clocks change, the first guess may lie on the wrong side of the change.
  return new Date(guess.getTime() + wanted - shownAt(guess))
}
