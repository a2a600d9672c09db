import { daysBetween } from '../../src/core/time/days.ts'
import type { ShiftSpan } from '../../src/schedule/records.ts'
import { minutesToTimeOfDay, timeOfDayMinutes } from '../../src/core/time/timeOfDay.ts'
import type { Venue } from '../server/world.ts'
import { dayLater, momentAt, venueDay, venueTime } from '../venue/clock.ts'

export const dayMinutes = 24 * 60

/** What the venue's clock shows: the calendar's day and the minutes since midnight. */
export interface ClockTime {
  day: string
  min: number
}

interface OnDay extends ShiftSpan {
  day: string
}

export function venueNow(venue: Venue, moment = new Date()): ClockTime {
  return { day: venueDay(venue, moment), min: timeOfDayMinutes(venueTime(venue, moment)) ?? 0 }
}

/** Minutes from a day's midnight, as shifts count them: half past midnight is 1470 of the day before. */
export function minutesSince(day: string, { day: other, min }: ClockTime): number {
  return daysBetween(day, other) * dayMinutes + min
}

export function hasBegun({ day, start }: OnDay, now: ClockTime): boolean {
  return minutesSince(day, now) >= start
}

export function hasEnded({ day, end }: OnDay, now: ClockTime): boolean {
  return minutesSince(day, now) >= end
}

/** Whether two spans share any time, also when one of them began the night before. */
export function overlap(one: OnDay, other: OnDay): boolean {
  const shift = daysBetween(one.day, other.day) * dayMinutes
  return one.start < other.end + shift && other.start + shift < one.end
}

/**
 * From one moment to another as anybody reckons it from the times that are shown, without seconds: else
 * a timesheet's hours differ by a minute from its own arrivals and departures.
 */
export function minutesBetween(from: string | Date, to: string | Date): number {
  const shownMinute = (moment: string | Date) => Math.floor(new Date(moment).getTime() / 60_000)
  return shownMinute(to) - shownMinute(from)
}

/** When the venue's clock shows these minutes of a day. */
export function momentOf(venue: Venue, day: string, minutes: number): Date {
  const later = Math.floor(minutes / dayMinutes)
  return momentAt(venue, dayLater(day, later), minutesToTimeOfDay(minutes))
}
