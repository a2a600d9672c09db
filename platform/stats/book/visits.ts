import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { pastOrdersOf } from '../../service/history/pastOrders.ts'
import { serviceOf } from '../../service/service.ts'
import { firstKnownReceipt } from '../../service/seed/firstGuests.ts'
import { businessDay } from '../../venue/clock.ts'
import type { Visit, VisitLine } from './records.ts'
import { withOwnPeople } from './seed/ownPeople.ts'
import { daysKept, pastVisits } from './seed/pastVisits.ts'
import { missedVisits, visitOf } from './sessionVisit.ts'

export { daysKept }

/** The newest of each venue, made once for all worlds: people stand in it by their first names. */
const drafts = new Map<string, { key: string; visits: Visit[] }>()

function draftOf(venue: Venue, today: string): Visit[] {
  const { name } = venue
  const next = firstKnownReceipt(venue)
  const key = [today, next.paidAt, next.receiptNo].join()
  const known = drafts.get(name)
  const draft = known?.key === key ? known : { key, visits: pastVisits(name, today, next) }
  drafts.set(name, draft)
  return draft.visits
}

/** The days behind, as this venue's own people served them. */
export const bookOf = stateOf((venue: Venue): Visit[] => {
  return venue.isNew ? [] : withOwnPeople(venue, draftOf(venue, businessDay(venue)))
})

/** Every visit that began on these business days, both included; read anew each time. */
export function visitsBetween(venue: Venue, from: string, to: string): Visit[] {
  const known = [...pastOrdersOf(venue), ...serviceOf(venue).sessions]
  const visits = [
    ...bookOf(venue),
    ...known.map((session) => visitOf(venue, session)),
    ...missedVisits(venue),
  ]
  return visits.filter(({ day }) => from <= day && day <= to)
}

export function visitsOn(venue: Venue, day: string): Visit[] {
  return visitsBetween(venue, day, day)
}

/** What a line brings: with its tax, paid or not. */
export function lineRevenue({ cancelled, unitPrice, qty, discount }: VisitLine): number {
  return cancelled ? 0 : roundMoney(unitPrice * qty - discount)
}

/** The same for a whole visit, with its charges; never a tip. */
export function visitRevenue(visit: Visit): number {
  return sumMoney([...visit.lines.map(lineRevenue), chargesOf(visit)])
}

/** What guests gave to the crew, or have promised with their bill. */
export function visitTip({ tip = 0, promisedTip = 0 }: Visit): number {
  return tip + promisedTip
}

/** Nobody pays for the boxes of dishes that were all taken back. */
export function chargesOf(visit: Visit): number {
  return isBill(visit) ? (visit.charges ?? 0) : 0
}

/** Somebody ordered something, and it wasn't all taken back. */
export function isBill({ lines }: Pick<Visit, 'lines'>): boolean {
  return lines.some(({ cancelled }) => !cancelled)
}
