import { awayMarks, type ScheduleMarkKind, type ShiftSpan } from '../../src/schedule/records.ts'
import { markOn, shiftsOn } from '../schedule/plannedTime.ts'
import { dayMinutes, minutesSince, venueNow } from '../schedule/shiftClock.ts'
import type { Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { attendanceOf, presenceOf } from './attendance.ts'
import { todayPosts } from './posts.ts'

/** Half an hour after the shift began, nobody just runs late. */
const patienceMinutes = 30

/** What keeps a person away on a day, if anything does. */
export function awayOn(venue: Venue, userId: string, day: string): ScheduleMarkKind | null {
  const kind = markOn(venue, userId, day)?.kind
  return awayMarks.find((one) => one === kind) ?? null
}

/** From when until when somebody is expected: as planned, unless today's roster says otherwise. */
export function plannedHours(venue: Venue, userId: string, day: string): Partial<ShiftSpan> {
  const shifts = shiftsOn(venue, userId, day)
  const today = day === businessDay(venue) ? todayPosts(venue, userId).hours : {}
  const { start = shifts[0]?.start, end = shifts.at(-1)?.end } = today
  const isPastMidnight = start != null && end != null && end <= start
  return {
    start: start ?? undefined,
    end: isPastMidnight ? end + dayMinutes : (end ?? undefined),
  }
}

/** How many minutes ago the person should have come today, and hasn't; null when all is well. */
export function minutesOverdue(venue: Venue, userId: string): number | null {
  const day = businessDay(venue)
  const { start } = plannedHours(venue, userId, day)
  const came = attendanceOf(venue).records.some((one) => one.userId === userId && one.day === day)
  if (start === undefined || came || awayOn(venue, userId, day)) return null
  const late = minutesSince(day, venueNow(venue)) - start
  return late > 0 && presenceOf(venue, userId) === 'away' ? late : null
}

export function isNoShow(venue: Venue, userId: string): boolean {
  return (minutesOverdue(venue, userId) ?? 0) > patienceMinutes
}
