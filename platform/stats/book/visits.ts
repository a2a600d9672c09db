import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { cashiersOf } from '../../fiscal/cashiers.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { pastOrdersOf } from '../../service/history/pastOrders.ts'
import { serviceOf } from '../../service/service.ts'
import { firstKnownReceipt } from '../../service/seed/yesterday.ts'
import { businessDay } from '../../venue/clock.ts'
import type { Visit, VisitLine } from './records.ts'
import { daysKept, pastVisits } from './seed/pastVisits.ts'
import { missedVisits, visitOf } from './sessionVisit.ts'

export { daysKept }

/** Made once for all worlds: people stand in it by their first names. */
const drafts = new Map<string, Visit[]>()

function draftOf({ name, timeZone }: Venue, today: string): Visit[] {
  const next = firstKnownReceipt({ timeZone })
  const key = [name, today, next.paidAt].join()
  const visits = drafts.get(key) ?? pastVisits(name, today, next)
  drafts.set(key, visits)
  return visits
}

/** The days behind, as this venue's own people served them. */
export const bookOf = stateOf((venue: Venue): Visit[] => {
  if (venue.isNew) return []
  const people = cashiersOf(venue)
  const idOf = (name: string | undefined) => people.get(name ?? '')
  return draftOf(venue, businessDay(venue)).map((visit) => ({
    ...visit,
    staffId: idOf(visit.staffId),
    courierId: idOf(visit.courierId),
    lines: visit.lines.map((line) =>
      line.discountBy || line.cancelledBy
        ? { ...line, discountBy: idOf(line.discountBy), cancelledBy: idOf(line.cancelledBy) }
        : line,
    ),
  }))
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
