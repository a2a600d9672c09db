/*
 * Keeps takeout orders as table sessions with an extra takeout part, and covers their life from
 * opening through payment to leaving the counter. No separate status is stored: it is worked out
 * from the session, the delivery and the lines whenever it is asked for. Opening puts the session
 * into the service's list before its lines are added. Payment and handover are separate steps, so
 * an order can be paid long before it goes, and what giveOut still has to receipt depends on how
 * it was paid.
 */
import { sumMoney } from '../../src/core/money.ts'
import type { OrderLineInput } from '../../src/ordering/records.ts'
import type { TakeoutOrder, TakeoutStatus } from '../../src/takeout/records.ts'
import { isUnpaidLine, orderTotal } from '../../src/waiter/orderLines.ts'
import type { DiscountRule } from '../menu/prices/quote.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { record, type Change } from '../service/changes.ts'
import { newSession } from '../service/tables/newSession.ts'
import { addToOrder } from '../service/orders.ts'
import { takeoutFees } from '../service/payment/receiptContent.ts'
import { issueReceipt, notePayment } from '../service/payment/receipts.ts'
import type { SessionLine, TableSession } from '../service/records.ts'
import { findSession, serviceOf } from '../service/service.ts'
import { serve } from '../service/serving.ts'
import { packagingFor, useUp } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import type { TakeoutDetails } from './records.ts'

/** A session that is called by its number. */
export type TakeoutSession = TableSession & { takeout: TakeoutDetails }

export function isTakeout(session: TableSession): session is TakeoutSession {
  return session.takeout !== undefined
}

export function findTakeout(venue: Venue, id: string | undefined): TakeoutSession {
  const session = findSession(venue, id)
  if (!isTakeout(session)) throw new Refusal(404, 'NOT_FOUND')
  return session
}

/** All that are neither handed over nor cancelled, oldest first. */
export function openTakeouts(venue: Venue): TakeoutSession[] {
  return serviceOf(venue)
    .sessions.filter(isTakeout)
    .filter(({ status }) => status === 'seated')
    .sort((a, b) => a.openedAt.localeCompare(b.openedAt))
}

/**
 * The session's own status comes first, then the road, then the dishes, so a closed delivery reads
 * 'collected' although leftAt is still set.
 */
export function takeoutStatus({ status, takeout, lines }: TakeoutSession): TakeoutStatus {
  if (status === 'cancelled') return 'cancelled'
  if (status === 'closed') return 'collected'
  if (takeout.delivery?.leftAt) return 'delivering'
  const kept = lines.filter((line) => line.status !== 'cancelled')
  // Cancelled lines don't hold an order back. With no line left, every() is true and the order
  // counts as ready.
  if (kept.every(isMade)) return 'ready'
  // One line started or made is enough for 'preparing': a ready pizza beside an untouched soup
  // gives 'preparing', two untouched lines give 'placed'.
  return kept.some((line) => isMade(line) || line.status === 'preparing') ? 'preparing' : 'placed'
}

function isMade({ status }: SessionLine): boolean {
  return status === 'ready' || status === 'served'
}

/** All that the guest pays. */
export function takeoutTotal({ lines, takeout }: TakeoutSession): number {
  const { packagingTotal = 0, bagFee = 0, deliveryFee = 0 } = takeout
  return sumMoney([orderTotal(lines), packagingTotal, bagFee, deliveryFee])
}

function takeoutOrder(session: TakeoutSession): TakeoutOrder {
  const { id, openedAt, lines, takeout } = session
  // The pin and the delivery details are split off so that they don't reach the list. Packaging
  // goes into orderTotal below, while bagFee and deliveryFee stay fields of their own.
  const { packagingTotal = 0, delivery: _delivery, pin: _pin, ...told } = takeout
  return {
    ...told,
    sessionId: id,
    status: takeoutStatus(session),
    slotAt: told.slotAt ?? openedAt,
    createdAt: openedAt,
    orderTotal: sumMoney([orderTotal(lines), packagingTotal]),
    payment: told.payment ?? 'online',
    needsPickupCheck: told.needsPickupCheck ?? false,
    items: lines.map(({ menuItemId, qty, name, portionName, options, note, status }) => ({
      menuItemId,
      qty,
      name,
      portionName,
      options: options.filter(({ removal }) => !removal).map(({ optionName }) => optionName),
      removals: options.filter(({ removal }) => removal).map(({ optionName }) => optionName),
      note,
      status,
    })),
  }
}

/** The next number to call. Those of one and two digits are pagers. */
export function nextNumber(venue: Venue): string {
  // Looks at sessions of every status, so a closed order's number isn't called again while it is
  // in the list. Codes 7 and 104 give 105; pagers alone, or no orders, give 100.
  const numbers = serviceOf(venue).sessions.map(({ takeout }) => Number(takeout?.pickupCode ?? 0))
  return String(Math.max(99, ...numbers) + 1)
}

/** A new order goes to its stations at once. */
export function openTakeout(
  change: Change,
  takeout: TakeoutDetails,
  inputs: readonly OrderLineInput[],
  further: readonly DiscountRule[] = [],
): TakeoutSession {
  const session = { ...newSession('takeout'), takeout }
  // The same object is listed, recorded and returned, so later changes to the returned session are
  // seen by everyone who finds it in the list.
  serviceOf(change.venue).sessions.push(session)
  record(change, session, 'opened')
  addToOrder(change, session, inputs, further)
  change.publish('takeout.changed', { sessionId: session.id })
  return session
}

/** The money is in the drawer or on the terminal, and the receipt comes out. */
export function takePayment(change: Change, session: TakeoutSession, method: 'cash' | 'card') {
  const amount = takeoutTotal(session)
  const paidAt = new Date().toISOString()
  // chargedAmount holds the full sum, with packaging, bag and delivery. Setting paidAt is what
  // lets the order leave and blocks a second payment.
  Object.assign(session.takeout, { paidAt, paidMethod: method, chargedAmount: amount })
  session.paymentMethod = method
  const lines = printTakeoutReceipt(change, session, method)
  // Only cash passes its amount on; a card payment passes 0.
  notePayment(change.venue, lines, method, method === 'cash' ? amount : 0)
  // JSON.stringify drops undefined, so cash is recorded as {} and a card as {"method":"card"}.
  const detail = JSON.stringify({ method: method === 'cash' ? undefined : method })
  record(change, session, 'closed', { amount, detail })
  change.publish('takeout.changed', { sessionId: session.id })
}

/** Whatever way it was paid, also elsewhere. Gives the lines on the receipt. */
export function printTakeoutReceipt(
  change: Change,
  session: TakeoutSession,
  method: 'cash' | 'card',
): SessionLine[] {
  // Lines paid earlier are left out. Stamping paidAt below keeps these from being picked again by
  // a later call.
  const lines = session.lines.filter(isUnpaidLine)
  const paidAt = new Date().toISOString()
  for (const line of lines) line.paidAt = paidAt
  issueReceipt(change, session, lines, method, takeoutFees(session.takeout))
  return lines
}

/** It leaves the counter; what is taken away goes in its boxes and its bag. */
export function giveOut(change: Change, session: TakeoutSession) {
  const { lines, takeout } = session
  serve(change, session, lines)
  // Filtered after serving. Cancelled lines get neither a receipt nor a box.
  const kept = lines.filter(({ status }) => status !== 'cancelled')
  // A missing payment means 'online', as it does in takeoutOrder.
  const { payment = 'online', serveMode } = takeout
  if (payment === 'online') {
    // Paid in the guests' application: the money went through nobody's hands.
    session.paymentMethod = 'morenta'
    // The user is blanked in a copy of the change, so this receipt isn't put down to whoever hands
    // the order over.
    issueReceipt({ ...change, user: undefined }, session, kept, 'morenta', takeoutFees(takeout))
  }
  // What is eaten here uses no packaging, so stock stays as it is.
  if (serveMode !== 'togo') return
  useUp(change.venue, packagingFor(change.venue, kept), true)
  stockChanged(change)
}

export const takeoutListEndpoints: Endpoint[] = [
  staff('GET', '/takeout', ({ venue }) => openTakeouts(venue).map(takeoutOrder)),
]
