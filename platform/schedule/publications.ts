/*
 * Keeps a venue's planned `shifts` and `shown`, the state as last published, apart and moves days
 * between them. Both functions put new arrays in place instead of altering the old ones, so a
 * caller that took `shown` beforehand can still compare the two.
 */
import { newId, type Venue } from '../server/world.ts'
import { plannedTimeOf, type StoredPublication, type StoredShift } from './plannedTime.ts'

/** From now on everybody sees the shifts of these days. */
export function publishDays(
  venue: Venue,
  fromDay: string,
  toDay: string,
  publishedByName?: string,
): StoredPublication {
  const planned = plannedTimeOf(venue)
  const publishedAt = new Date().toISOString()
  const publication = { id: newId(), fromDay, toDay, publishedAt, publishedByName, acks: [] }
  planned.publications = [...planned.publications, publication]
  // Days are ISO strings, so comparing text compares dates; both ends count.
  const isMeant = ({ day }: StoredShift) => fromDay <= day && day <= toDay
  planned.shifts = planned.shifts.map((shift) =>
    isMeant(shift) ? { ...shift, published: true, changedAfterPublish: false } : shift,
  )
  // The range is replaced as a whole, so a shift deleted since the last publication disappears
  // from `shown` too.
  const others = planned.shown.filter((shift) => !isMeant(shift))
  planned.shown = [...others, ...planned.shifts.filter(isMeant)]
  return publication
}

/** The days of the publication that this one belongs to are a draft again. */
export function withdrawPublication(venue: Venue, day: string) {
  const planned = plannedTimeOf(venue)
  const isWithdrawn = ({ fromDay, toDay }: StoredPublication) => fromDay <= day && day <= toDay
  planned.publications = planned.publications.filter((one) => !isWithdrawn(one))
  planned.shown = planned.shown.filter((shift) => shift.day !== day)
  planned.shifts = planned.shifts.map((shift) =>
    shift.day === day ? { ...shift, published: false } : shift,
  )
}
