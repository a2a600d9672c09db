/*
 * Rebuilds the receipts of past days from the book of visits and keeps them by venue and day.
 * Later calls get the same objects, so a change made to such a receipt, as by a retry, is still
 * there next time.
 */
import { stateOf, type Venue } from '../server/world.ts'
import { orderOfVisit } from '../stats/book/pastOrders.ts'
import { bookOf } from '../stats/book/visits.ts'
import type { Receipt } from './receiptRecord.ts'
import { receiptsOf } from './seed.ts'

const daysOf = stateOf((_venue: Venue) => new Map<string, Receipt[]>())

/** The receipts of a day that only the book of visits remembers, oldest first. */
export function pastReceipts(venue: Venue, day: string): Receipt[] {
  // An empty day is remembered too, as an empty array is truthy. Callers share the stored array
  // and must copy it before reordering.
  const known = daysOf(venue).get(day)
  if (known) return known
  const receipts = bookOf(venue)
    .filter((visit) => visit.day === day)
    .flatMap((visit) => receiptsOf(venue, orderOfVisit(venue, visit)))
    .sort((a, b) => a.createdAt.localeCompare(b.createdAt))
  daysOf(venue).set(day, receipts)
  return receipts
}

/** One of them by its id. */
export function findPastReceipt(venue: Venue, id: unknown): Receipt | undefined {
  // "receipt-57" gives 57; text that isn't a number gives NaN, which equals no receipt number, so
  // the result is undefined.
  const number = Number(String(id).replace('receipt-', ''))
  const visit = bookOf(venue).find(({ lines }) => lines.some((line) => line.receiptNo === number))
  return visit && pastReceipts(venue, visit.day).find((receipt) => receipt.id === id)
}
