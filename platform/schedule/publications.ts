import { newId, type Venue } from '../server/world.ts'
import { plannedTimeOf, type StoredPublication } from './plannedTime.ts'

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
  planned.shifts = planned.shifts.map((shift) =>
    fromDay <= shift.day && shift.day <= toDay
      ? { ...shift, published: true, changedAfterPublish: false }
      : shift,
  )
  return publication
}

/** The days of the publication that this one belongs to are a draft again. */
export function withdrawPublication(venue: Venue, day: string) {
  const planned = plannedTimeOf(venue)
  const isWithdrawn = ({ fromDay, toDay }: StoredPublication) => fromDay <= day && day <= toDay
  planned.publications = planned.publications.filter((one) => !isWithdrawn(one))
  planned.shifts = planned.shifts.map((shift) =>
    shift.day === day ? { ...shift, published: false } : shift,
  )
}
