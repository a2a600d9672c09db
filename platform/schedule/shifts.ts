import { Refusal } from '../server/endpoint.ts'
import { newId, type Venue } from '../server/world.ts'
import { dayLater } from '../venue/clock.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { dayMinutes, hasBegun, hasEnded, minutesSince, venueNow } from './shiftClock.ts'

/** So long somebody needs at least to step in for a colleague. */
const noticeMinutes = 30

export function findShift(venue: Venue, id: unknown): StoredShift {
  const shift = plannedTimeOf(venue).shifts.find((one) => one.id === id)
  if (!shift) throw new Refusal(404, 'SCHEDULE_SHIFT_NOT_FOUND')
  return shift
}

/** Puts a shift in the place of the one with its id, or adds it. */
export function keepShift(venue: Venue, shift: StoredShift) {
  const planned = plannedTimeOf(venue)
  const isKnown = planned.shifts.some(({ id }) => id === shift.id)
  planned.shifts = isKnown
    ? planned.shifts.map((one) => (one.id === shift.id ? shift : one))
    : [...planned.shifts, shift]
}

interface Former {
  formerUserId: string
  formerName: string
  absentUserId?: string
}

/**
 * Nobody has these shifts of a person any more. Of one that has begun only what is left can go to
 * somebody else. Gives the ids of the open ones.
 */
export function freeShifts(
  venue: Venue,
  person: { id: string; firstName: string },
  { isMeant, absent = false }: { isMeant: (shift: StoredShift) => boolean; absent?: boolean },
): string[] {
  const now = venueNow(venue)
  const former: Former = { formerUserId: person.id, formerName: person.firstName }
  if (absent) former.absentUserId = person.id
  const theirs = plannedTimeOf(venue).shifts.filter(
    (shift) => shift.userId === person.id && !hasEnded(shift, now) && isMeant(shift),
  )
  return theirs.flatMap((shift) => {
    if (!hasBegun(shift, now)) {
      keepShift(venue, { ...shift, ...former, userId: null })
      return [shift.id]
    }
    const start = Math.ceil((minutesSince(shift.day, now) + noticeMinutes) / 5) * 5
    if (start >= shift.end) return []
    const rest = restOf(shift, start)
    keepShift(venue, { ...shift, end: start })
    keepShift(venue, { ...rest, ...former, userId: null })
    return [rest.id]
  })
}

/** What is left of a shift from then on; after midnight it belongs to the next day. */
function restOf(shift: StoredShift, start: number): StoredShift {
  const later = start >= dayMinutes ? 1 : 0
  return {
    ...shift,
    id: newId(),
    day: dayLater(shift.day, later),
    start: start - later * dayMinutes,
    end: shift.end - later * dayMinutes,
  }
}
