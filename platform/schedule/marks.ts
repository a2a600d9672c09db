import { isAway, type ScheduleMarkKind } from '../../src/schedule/records.ts'
import type { Venue } from '../server/world.ts'
import { stayAway } from '../staff/attendance.ts'
import { businessDay } from '../venue/clock.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { freeShifts } from './shifts.ts'

interface DayMark {
  day: string
  /** Null for a day like any other. */
  kind: ScheduleMarkKind | null
  /** The person's own word. */
  own?: boolean
}

/** Marks a person's day. Whoever is away has no shift then: gives the ids of those nobody has now. */
export function markDay(
  venue: Venue,
  person: { id: string; firstName: string },
  { day, kind, own = false }: DayMark,
): string[] {
  const planned = plannedTimeOf(venue)
  const others = planned.marks.filter((one) => one.userId !== person.id || one.day !== day)
  planned.marks = kind ? [...others, { userId: person.id, day, kind, own }] : others
  if (!isAway(kind)) return []
  if (day === businessDay(venue)) stayAway(venue, person.id)
  return freeShifts(venue, person, { isMeant: (shift) => shift.day === day })
}
