/*
 * Answers two questions about one person's work: which days of a period they were away, and how
 * late they came on a given day. The first reads the schedule's marks, the second sets a work
 * record against the planned hours.
 */
import { isAway } from '../../../src/schedule/records.ts'
import { plannedTimeOf, type StoredMark } from '../../schedule/plannedTime.ts'
import { minutesBetween, momentOf } from '../../schedule/shiftClock.ts'
import type { Venue } from '../../server/world.ts'
import type { WorkRecord } from '../attendance.ts'
import { plannedHours } from '../expected.ts'

/** Business days, both included. */
interface Period {
  from: string
  to: string
}

interface PeriodAbsences {
  marks: StoredMark[]
  /** Days by their kind. */
  days: { leave: number; sick: number; absent: number }
}

export function periodAbsences(venue: Venue, userId: string, { from, to }: Period): PeriodAbsences {
  // Days are compared as text, so the period must be written in the same form as the marks.
  const marks = plannedTimeOf(venue).marks.filter(
    (mark) => mark.userId === userId && from <= mark.day && mark.day <= to && isAway(mark.kind),
  )
  const daysOf = (kind: string) => marks.filter((mark) => mark.kind === kind).length
  return {
    marks,
    days: { leave: daysOf('leave'), sick: daysOf('sick'), absent: daysOf('absent') },
  }
}

/** After the planned beginning; null when the person wasn't planned. */
export function minutesLate(venue: Venue, { userId, day, inAt }: WorkRecord): number | null {
  const { start } = plannedHours(venue, userId, day)
  if (start === undefined) return null
  // Planned for 10:00 and in at 10:12 gives 12; coming at 9:55 gives 0, not -5.
  return Math.max(0, minutesBetween(momentOf(venue, day, start), inAt))
}
