/*
 * Gathers one person's month from stored records, sorted by day, and from planned shifts on days
 * whose status is 'assumed', then joins the work spans of both. Days are written year first, so
 * comparing them as text keeps their order, and both ends of the month are included.
 */
import { monthRangeOf } from '../../../src/core/time/days.ts'
import { factsOf, workedSpan } from '../../schedule/hours.ts'
import type { WorkedSpan } from '../../schedule/labour.ts'
import { shiftsOn, type StoredShift } from '../../schedule/plannedTime.ts'
import type { Venue } from '../../server/world.ts'
import { attendanceOf, type WorkRecord } from '../attendance.ts'

/** A month of somebody's work. */
interface MonthWork {
  records: WorkRecord[]
  /** Past shifts of which nobody has recorded anything: they count as planned. */
  presumed: StoredShift[]
  spans: WorkedSpan[]
}

export function monthWork(venue: Venue, userId: string, month: string): MonthWork {
  const { from, to } = monthRangeOf(month)
  const records = attendanceOf(venue)
    .records.filter((one) => one.userId === userId && from <= one.day && one.day <= to)
    .sort((a, b) => a.day.localeCompare(b.day))
  const presumed = factsOf(venue, userId, { from, to })
    .filter(({ status }) => status === 'assumed')
    .flatMap(({ day }) => shiftsOn(venue, userId, day))
  // Recorded work comes before presumed work, so the spans as a whole needn't be in order of date.
  const spans = [...records.map((record) => workedSpan(venue, record)), ...presumed]
  return { records, presumed, spans }
}
