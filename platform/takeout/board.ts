/*
 * Moves an open takeout order through its last steps at the counter: paying, printing a slip,
 * checking who collects it, and handing it over, sending it out or cancelling it. The routes that
 * change an order first fetch it with openTakeoutOf, so a closed or cancelled one is refused with
 * 409. The helpers then check everything they can refuse before they touch the session, which they
 * change in place. Screens hear of the result through published events that carry the session id.
 * A pickup check has to be recorded before the order can be marked as collected, because handOver
 * looks for its timestamp.
 */
import { runsVenue } from '../../src/core/session/roles.ts'
import { couriersReadyOf } from '../courier/duty.ts'
import { takeToTheRoad } from '../courier/jobs.ts'
import { refundOrder } from '../fiscal/correcting.ts'
import { printerOf } from '../fiscal/printer.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, textOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { cancelSession, writeOffLine } from '../service/cancelling.ts'
import { endSession } from '../service/tables/sessionEnd.ts'
import { colleagues } from '../staff/crew.ts'
import { findTakeout, giveOut, takeoutStatus, takePayment, type TakeoutSession } from './orders.ts'

/** The order for a change, which is over once somebody has it or it is cancelled. */
function openTakeoutOf({ venue, params }: StaffCall): TakeoutSession {
  const session = findTakeout(venue, params.id)
  if (session.status !== 'seated') throw new Refusal(409, 'ORDER_NOT_OPEN')
  return session
}

function changed({ publish }: StaffCall, { id: sessionId }: TakeoutSession) {
  publish('takeout.changed', { sessionId })
}

/**
 * Payments such as 'online', 'aggregator' or 'at_door' give false here, so checkCanLeave lets
 * those orders go without a paidAt.
 */
function paysHere({ takeout: { payment } }: TakeoutSession): boolean {
  return payment === 'at_register' || payment === 'on_pickup'
}

/** Nobody gets an order that isn't made or paid. */
function checkCanLeave(session: TakeoutSession) {
  // An order already on the road has the status 'delivering', not 'ready', so it is refused here
  // too and can't be sent out twice.
  if (takeoutStatus(session) !== 'ready') throw new Refusal(409, 'TAKEOUT_STATUS_PREPARING')
  if (paysHere(session) && !session.takeout.paidAt) throw new Refusal(409, 'COUNTER_NOT_PAID_YET')
}

/**
 * All refusals come before giveOut, so a refused handover has served nothing and used up no boxes.
 * The session is ended last, once its lines are served.
 */
function handOver(call: StaffCall, session: TakeoutSession) {
  const { needsPickupCheck, pickupVerifiedAt } = session.takeout
  checkCanLeave(session)
  if (needsPickupCheck && !pickupVerifiedAt) throw new Refusal(409, 'PICKUP_NOT_VERIFIED')
  giveOut(call, session)
  endSession(call, session)
}

/** Whoever takes it along, unless a courier has taken it before or shows who they are. */
function onlyCourier(venue: Venue): string | undefined {
  // With exactly one courier ready, others is empty and that courier's id is returned. With two or
  // more nobody is picked, and with none first is undefined anyway.
  const [first, ...others] = couriersReadyOf(venue).keys()
  return others.length ? undefined : first
}

function giveToCourier(call: StaffCall, session: TakeoutSession, shownBy?: string) {
  checkCanLeave(session)
  if (session.takeout.channel !== 'delivery') throw new Refusal(409, 'BAD_REQUEST')
  // An id shown at the counter wins over the courier already on the order, and that one wins over
  // the only courier ready. If all three are missing, takeToTheRoad gets undefined.
  const taker = session.takeout.delivery?.courierUserId ?? onlyCourier(call.venue)
  takeToTheRoad(call, session, shownBy ?? taker)
}

/** Gives the money back, if there was any, and books what was made for nothing. */
function cancel(call: StaffCall, session: TakeoutSession, reason?: string) {
  const { id: sessionId, lines, takeout } = session
  const made = lines.filter(({ status }) => status === 'ready' || status === 'served')
  // Truthy only for money taken at this venue. An order paid online or through an aggregator
  // therefore doesn't need a manager to cancel it.
  const refunds = paysHere(session) && takeout.paidAt
  if (refunds && !runsVenue(call.role)) throw new Refusal(403, 'CANCEL_PAID_MANAGER_ONLY')
  if (made.length && !reason) throw new Refusal(400, 'CANCEL_REASON_REQUIRED')
  // Both lists are filled before cancelSession runs, so nothing it does to the line statuses can
  // change what is written off.
  const served = made.filter(({ status }) => status === 'served')
  cancelSession(call, session, reason)
  // The last argument is true for a line that was ready but not served, and false for a served
  // one.
  for (const line of made) writeOffLine(call, line, !served.includes(line))
  call.publish('takeout.cancelled', { sessionId, pickupCode: takeout.pickupCode })
  // Called for every cancellation, paid or not. The flag in the reply is set only if cash was
  // taken here and refundOrder reports that nothing was moved.
  const isMoved = refundOrder(call, session, reason ?? '')
  return refunds && takeout.paidMethod === 'cash' && !isMoved ? { refundDrawerNotMoved: true } : {}
}

/**
 * Leaves the timestamp that handOver asks for. Verifying again overwrites both the time and the
 * method.
 */
function verified(call: StaffCall, session: TakeoutSession, method: 'qr' | 'pin' | 'manual') {
  const pickupVerifiedAt = new Date().toISOString()
  Object.assign(session.takeout, { pickupVerifiedAt, pickupVerifyMethod: method })
  changed(call, session)
}

export const takeoutBoardEndpoints: Endpoint[] = [
  staff('GET', '/takeout/couriers-ready', ({ world, venue }) => {
    const ready = couriersReadyOf(venue)
    const names = colleagues(world, venue)
      .filter(({ user }) => ready.has(user.id))
      .map(({ user }) => user.firstName)
    return { present: names.length > 0, names }
  }),

  staff<{ status?: unknown; reason?: string }>('PATCH', '/takeout/:id/status', (call) => {
    const status = choiceOf(call.body.status, ['collected', 'delivering', 'cancelled'])
    const session = openTakeoutOf(call)
    let reply = {}
    if (status === 'collected') handOver(call, session)
    else if (status === 'delivering') giveToCourier(call, session)
    else reply = cancel(call, session, call.body.reason?.trim() || undefined)
    // Runs after each of the three outcomes, so a cancelled order publishes 'takeout.changed' as
    // well as 'takeout.cancelled'.
    changed(call, session)
    return reply
  }),

  staff<{ method?: unknown }>('PATCH', '/takeout/:id/paid', (call) => {
    const session = openTakeoutOf(call)
    const method = choiceOf(call.body.method, ['cash', 'card'])
    // Stops a second payment, and also any payment for an order that is settled elsewhere.
    // takePayment publishes the change itself, so this route doesn't.
    if (!paysHere(session) || session.takeout.paidAt) throw new Refusal(409, 'ORDER_PAID_ALREADY')
    takePayment(call, session, method)
  }),

  staff('POST', '/takeout/:id/bon', (call) => {
    const session = openTakeoutOf(call)
    const { takeout } = session
    // Only a counter order eaten here is refused. A counter order to take away gets its slip like
    // a pickup or a delivery.
    if (takeout.channel === 'counter' && takeout.serveMode === 'here') {
      throw new Refusal(409, 'BON_DELIVERY_ONLY')
    }
    const { fault } = printerOf(call.venue)
    // The fault is stored and published before the refusal is thrown, so screens hear of it as
    // well as the caller. A later print without a fault overwrites it.
    takeout.bonError = fault
    if (!fault) takeout.bonPrintedAt = new Date().toISOString()
    changed(call, session)
    if (fault) throw new Refusal(409, fault)
  }),

  staff<{ pin?: unknown }>('POST', '/takeout/:id/verify-pin', (call) => {
    const session = openTakeoutOf(call)
    if (textOf(call.body.pin) !== session.takeout.pin) {
      throw new Refusal(400, 'PICKUP_PIN_MISMATCH')
    }
    verified(call, session, 'pin')
  }),

  staff<{ token?: unknown }>('POST', '/takeout/:id/verify', (call) => {
    const session = openTakeoutOf(call)
    // The token has the form "pickup:" followed by the session id, so a code for another order
    // fails on the second check.
    const [kind, id] = textOf(call.body.token).split(':')
    if (kind !== 'pickup') throw new Refusal(400, 'PICKUP_CODE_INVALID')
    if (id !== session.id) throw new Refusal(400, 'PICKUP_CODE_MISMATCH')
    verified(call, session, 'qr')
  }),

  staff('GET', '/takeout/:id/guest-check', (call) => {
    const { contactName = '', contactPhone, pin } = openTakeoutOf(call).takeout
    if (!pin) throw new Refusal(404, 'PICKUP_NO_GUEST')
    const email = `${contactName.toLowerCase()}@demo.pl`
    return { firstName: contactName, email, phone: contactPhone }
  }),

  staff('POST', '/takeout/:id/verify-manual', (call) => {
    verified(call, openTakeoutOf(call), 'manual')
  }),

  staff<{ code?: unknown }>('POST', '/takeout/:id/handover', (call) => {
    const session = openTakeoutOf(call)
    // The code has the form "courier:" followed by a user id, and that user must be a colleague at
    // this venue with the role of courier. A wrong kind and an unknown id get the same answer.
    const [kind, id] = textOf(call.body.code).split(':')
    const courier = colleagues(call.world, call.venue).find(
      ({ user, role }) => user.id === id && role === 'courier',
    )
    if (kind !== 'courier' || !courier) throw new Refusal(404, 'COURIER_NOT_FOUND')
    giveToCourier(call, session, courier.user.id)
    changed(call, session)
  }),
]
