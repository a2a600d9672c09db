import { monthRangeOf } from '../../../src/core/time/days.ts'
import { isAway } from '../../schedule/marks.ts'
import type { WorkedSpan } from '../../schedule/labour.ts'
import { markOn, plannedTimeOf, type StoredShift } from '../../schedule/plannedTime.ts'
import { minutesSince, venueNow } from '../../schedule/shiftClock.ts'
import type { Venue } from '../../server/world.ts'
import { businessDay } from '../../venue/clock.ts'
import { attendanceOf, type WorkRecord } from '../attendance.ts'

/** A month of somebody's work. */
interface MonthWork {
  records: WorkRecord[]
  /** Past shifts of which nobody has recorded anything: they count as planned. */
  presumed: StoredShift[]
  spans: WorkedSpan[]
}

/** Recorded work in the minutes of its business day; what still runs lasts until now. */
export function workedSpan(venue: Venue, { day, inAt, outAt }: WorkRecord): WorkedSpan {
  const start = minutesSince(day, venueNow(venue, new Date(inAt)))
  const lasted = Date.parse(outAt ?? new Date().toISOString()) - Date.parse(inAt)
  return { day, start, end: start + Math.round(lasted / 60_000) }
}

export function monthWork(venue: Venue, userId: string, month: string): MonthWork {
  const { from, to } = monthRangeOf(month)
  const isMeant = (one: { userId?: string | null; day: string }) =>
    one.userId === userId && from <= one.day && one.day <= to
  const records = attendanceOf(venue)
    .records.filter(isMeant)
    .sort((a, b) => a.day.localeCompare(b.day))
  const presumed = plannedTimeOf(venue).shifts.filter(
    (shift) =>
      isMeant(shift) &&
      shift.published &&
      shift.day < businessDay(venue) &&
      !isAway(markOn(venue, userId, shift.day)?.kind) &&
      records.every(({ day }) => day !== shift.day),
  )
  const spans = [...records.map((record) => workedSpan(venue, record)), ...presumed]
  return { records, presumed, spans }
}
