/*
 * Works out what a hub venue still has to hand to its sisters from a received order, and notes
 * what has been handed over. Both rest on order.passedOn, which notePassedOn() extends and from
 * which the open amounts are derived.
 */
import { round3 } from '../../../src/core/money.ts'
import type { Venue } from '../../server/world.ts'
import { findCard } from '../cards.ts'
import { ordersOf, passedOn, type StoredOrder } from './book.ts'

/** What of a delivery is for other venues, and how much of it hasn't reached them. */
export function deliveryToPassOn(venue: Venue, order: StoredOrder) {
  const shared = order.lines.flatMap(({ productId, receivedAmount = 0, splits }) =>
    productId && receivedAmount && splits.length ? { productId, receivedAmount, splits } : [],
  )
  return {
    rows: shared.map(({ productId, receivedAmount: arrived }) => {
      const { name, unit, quantity: available } = findCard(venue, productId)
      return { productId, name, unit, available, arrived, transferred: passedOn(order, productId) }
    }),
    planned: Object.fromEntries(
      shared.map(({ productId, splits }) => [
        productId,
        Object.fromEntries(
          splits.map(({ venueId, amount }) => [
            venueId,
            Math.max(0, round3(amount - passedOn(order, productId, venueId))),
          ]),
        ),
      ]),
    ),
  }
}

/** What the other venue waited for is there. */
export function notePassedOn(
  order: StoredOrder,
  to: Venue,
  goods: Required<StoredOrder>['passedOn'],
) {
  order.passedOn = [...(order.passedOn ?? []), ...goods]
  const orders = ordersOf(to)
  // Without the check of comesVia, two orders that have no group would match, undefined being
  // equal to undefined.
  const waiting = orders.findIndex(
    ({ comesVia, group }) => comesVia && group?.id === order.group?.id,
  )
  if (waiting >= 0) orders.splice(waiting, 1)
}
