import { stateOf, type Venue } from '../../server/world.ts'
import { orderOfVisit } from '../../stats/book/pastOrders.ts'
import { withOwnPeople } from '../../stats/book/seed/ownPeople.ts'
import { firstVisits } from '../../stats/book/seed/pastVisits.ts'
import { businessDay } from '../../venue/clock.ts'
import type { TableSession } from '../records.ts'
import { firstOfEarlierToday } from './earlierToday.ts'
import { firstOfYesterday } from './yesterday.ts'

/**
 * Today's guests before those whom the evening's beginning knows one by one: the later it is, the more
 * there were. In the morning nobody was here yet.
 */
export const firstGuestsOf = stateOf((venue: Venue): TableSession[] => {
  if (venue.isNew) return []
  const visits = firstVisits(venue.name, businessDay(venue), firstOfEarlierToday(venue))
  return withOwnPeople(venue, visits).map((visit) => orderOfVisit(venue, visit))
})

/** On how many receipts they stand. */
export const firstReceiptsOf = stateOf((venue: Venue): number => {
  const lines = firstGuestsOf(venue).flatMap((session) => session.lines)
  return new Set(lines.flatMap(({ receiptNo }) => receiptNo ?? [])).size
})

/** The first receipt that the service knows by itself; the book of visits has those before it. */
export function firstKnownReceipt(venue: Venue) {
  const { receiptNo, paidAt } = firstOfYesterday(venue)
  return { receiptNo: receiptNo - firstReceiptsOf(venue), paidAt }
}
