/*
 * Takes orders for a running session: quoting a price, sending dishes, and deciding on guests'
 * lines that were held back. Sending runs its checks first, and only then does addToOrder price
 * the lines, push them and tell the stock and the stations, so a failed check adds nothing. Held
 * lines already stand on the session; confirming them changes their status and gives the notices
 * that were put off.
 */
import { sumMoney } from '../../src/core/money.ts'
import type { MissingDishes, OrderLineInput } from '../../src/ordering/records.ts'
import { isUnpaidLine, orderTotal } from '../../src/waiter/orderLines.ts'
import type { SessionOrder } from '../../src/waiter/records.ts'
import { findDish } from '../menu/menu.ts'
import type { DiscountRule } from '../menu/prices/quote.ts'
import { countUse } from '../offers/promotions/promotions.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { textsOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { shortDishes } from '../stock/portions.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { cancelLines } from './cancelling.ts'
import { dishNames, linesChanged, record, type Change } from './changes.ts'
import { chargesOf } from './payment/charges.ts'
import { promotionFor, redeemPromoCode } from './payment/discounts.ts'
import { newLines } from './newLines.ts'
import { priceOrder, promisePrice } from './promisedPrices.ts'
import { seatsAt } from './tables/places.ts'
import type { SessionLine, TableSession } from './records.ts'
import { findSession, linesOf, runningSession } from './service.ts'
import { wakeStations } from './stations/stationAlerts.ts'

/** The order as its dialog shows it. */
function sessionOrder(venue: Venue, { lines, ...session }: TableSession): SessionOrder {
  // Receipt state is worked out from lines that have a receipt but aren't paid yet, and it
  // replaces the session's stored fields, which is why the session is spread first. With split
  // bills receiptIssued stays false and the bill numbers tell instead.
  const onReceipt = lines.filter((line) => line.receiptNo && isUnpaidLine(line))
  return {
    ...session,
    ...chargesOf(venue),
    orderTotal: orderTotal(lines),
    items: lines,
    receiptIssued: session.splitCount === 0 && onReceipt.length > 0,
    issuedBills: [...new Set(onReceipt.flatMap(({ billNo }) => billNo ?? []))],
  }
}

/** Puts dishes on the order and tells the stations. */
export function addToOrder(
  change: Change,
  session: TableSession,
  inputs: readonly OrderLineInput[],
  further: readonly DiscountRule[] = [],
): SessionLine[] {
  const { venue } = change
  // Priced once and handed on, because newLines would otherwise price the inputs by itself,
  // without the session or the further discounts.
  const priced = priceOrder(venue, session, inputs, further)
  const lines = newLines(venue, session, inputs, { priced })
  for (const { promotionId, amounts } of priced.discounts) {
    countUse(venue, promotionId, sumMoney(amounts))
  }
  // A change without a user comes from the guest app, and its lines carry that name with no id.
  const { id: takenById, firstName: takenBy = 'morenta' } = change.user ?? {}
  for (const line of lines) {
    Object.assign(line, { takenBy, takenById })
    // A staff discount is put down to whoever took the order.
    if (line.staffDiscountId) line.discountById = takenById
  }
  // The lines go onto the session complete with their taker, and before the change is announced,
  // so whoever reads the order then finds them there.
  session.lines.push(...lines)
  record(change, session, 'order_added', { detail: dishNames(lines) })
  linesChanged(change, session)
  stockChanged(change)
  wakeStations(change, session, lines)
  return lines
}

/** All or nothing: a waiter who is told "sent" must not have to look for what is missing. */
export function checkOnSale(venue: Venue, inputs: readonly OrderLineInput[]) {
  // These entries come last in the Map, which keeps one per dish, so a dish on both lists is
  // reported with 0 left instead of the stock's figure.
  const offSale = inputs
    .map(({ menuItemId }) => findDish(venue, menuItemId).item)
    .filter(({ isAvailable }) => !isAvailable)
    .map(({ id: menuItemId, name }) => ({ menuItemId, name, left: 0 }))
  // Whatever the store holds of a dish that isn't sold, nobody gets it.
  const missing = new Map(
    [...shortDishes(venue, inputs), ...offSale].map((dish) => [dish.menuItemId, dish]),
  )
  if (missing.size === 0) return
  const dishes = [...missing.values()]
  // Names all the missing dishes at once, so the order needn't be sent again to discover the next.
  const reply: MissingDishes = { names: dishes.map(({ name }) => name), dishes }
  throw new Refusal(409, 'ORDER_ITEM_GONE', reply)
}

/** A slip of the finger orders 44 soups; nobody at a table for four eats them. */
function checkQuantities(venue: Venue, session: TableSession, inputs: readonly OrderLineInput[]) {
  const seats = seatsAt(venue, session)
  // At four seats 12 of a dish pass and 13 need confirming. Each line is measured on its own, not
  // the order as a whole.
  const threshold = 3 * seats
  const many = inputs.find(({ qty }) => qty > threshold)
  if (!many) return
  const { name } = findDish(venue, many.menuItemId).item
  throw new Refusal(409, 'QTY_NEEDS_CONFIRM', { name, qty: many.qty, seats, threshold })
}

interface OrderBody {
  lines?: OrderLineInput[]
  promoCode?: string
  confirmBulk?: boolean
}

export function orderedLines({ lines }: OrderBody): OrderLineInput[] {
  // The length is tested separately because every() is true for an empty list. Quantities such as
  // 0, -1 or 1.5 refuse the whole order.
  const whole = lines?.every(({ qty }) => Number.isInteger(qty) && qty > 0)
  if (!lines?.length || !whole) throw new Refusal(400, 'BAD_REQUEST')
  return lines
}

/** The guests' lines that a waiter decides on: those named, or all that wait. */
function heldLines({ venue, params, body }: StaffCall<{ itemIds?: unknown }>) {
  const session = runningSession(venue, params.id)
  // Leaving itemIds out means all waiting lines, so undefined must reach linesOf instead of an
  // empty list.
  const ids = body.itemIds === undefined ? undefined : textsOf(body.itemIds)
  const lines = linesOf(session, ids, ({ status }) => status === 'pending_confirm')
  return { session, lines }
}

export const orderEndpoints: Endpoint[] = [
  staff<OrderBody>('POST', '/sessions/:id/quote', ({ venue, params, body }) => {
    // Unlike sending, a quote accepts a body without lines and prices an empty order.
    return promisePrice(venue, runningSession(venue, params.id), body.lines ?? [])
  }),

  // Ended sessions answer too: the dialog closes when it reads how they ended.
  staff('GET', '/sessions/:id/order', ({ venue, params }) =>
    sessionOrder(venue, findSession(venue, params.id)),
  ),

  staff<OrderBody>('POST', '/sessions/:id/order', (call) => {
    const session = runningSession(call.venue, call.params.id)
    const inputs = orderedLines(call.body)
    const { promoCode } = call.body
    // Looked up before anything is added, so a code that is refused stops the order; it is
    // redeemed only after addToOrder, since that needs the new lines.
    const promotion = promoCode && promotionFor(call.venue, session, promoCode)
    checkOnSale(call.venue, inputs)
    // confirmBulk skips this check alone; dishes that are off sale are refused regardless.
    if (!call.body.confirmBulk) checkQuantities(call.venue, session, inputs)
    const lines = addToOrder(call, session, inputs)
    if (promotion) redeemPromoCode(call, session, promotion, lines)
    return sessionOrder(call.venue, session)
  }),

  staff<{ itemIds?: unknown }>('POST', '/sessions/:id/confirm-guest', (call) => {
    const { session, lines } = heldLines(call)
    // The same choice that newLine makes: with a station the dish still has to be cooked, without
    // one it can be served.
    for (const line of lines) line.status = line.stationId ? 'new' : 'ready'
    linesChanged(call, session)
    stockChanged(call)
    // Held lines were added without a word to the stations, so this is the first they hear of
    // them.
    wakeStations(call, session, lines)
  }),

  staff<{ itemIds?: unknown }>('POST', '/sessions/:id/reject-guest', (call) => {
    const { session, lines } = heldLines(call)
    // Rejected lines are cancelled through the shared routine, and only those still waiting are
    // handed to it.
    cancelLines(call, session, lines)
  }),
]
