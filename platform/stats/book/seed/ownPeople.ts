import { cashiersOf } from '../../../fiscal/cashiers.ts'
import type { Venue } from '../../../server/world.ts'
import type { Visit } from '../records.ts'

/** Visits are made up with first names: here they get the user ids of this venue's own people. */
export function withOwnPeople(venue: Venue, visits: readonly Visit[]): Visit[] {
  const people = cashiersOf(venue)
  const idOf = (name: string | undefined) => people.get(name ?? '')
  return visits.map((visit) => ({
    ...visit,
    staffId: idOf(visit.staffId),
    courierId: idOf(visit.courierId),
    lines: visit.lines.map((line) =>
      line.discountBy || line.cancelledBy
        ? { ...line, discountBy: idOf(line.discountBy), cancelledBy: idOf(line.cancelledBy) }
        : line,
    ),
  }))
}
