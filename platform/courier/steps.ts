/*
 * Takes a delivery through its steps: taken or assigned, on the road, delivered, with release,
 * hand-over and chat beside them. Each step finds the open session first and refuses before it
 * changes anything; most steps for staff also ask that the order is their own. The owner is the
 * courierUserId in the delivery details, and status comes from the session. The steps that change
 * the delivery publish it, so that other screens can follow.
 */
import { deliveryOutcomes } from '../../src/courier/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, textOf } from '../server/inputs.ts'
import { newId } from '../server/world.ts'
import type { SessionLine } from '../service/records.ts'
import { endSession } from '../service/tables/sessionEnd.ts'
import { takeoutStatus, takePayment, type TakeoutSession } from '../takeout/orders.ts'
import { management } from '../venue/rights.ts'
import { couriersReadyOf } from './duty.ts'
import {
  amountToCollect,
  checkIsTheirs,
  deliveryOf,
  findDelivery,
  isOnRoad,
  takeToTheRoad,
} from './jobs.ts'

/**
 * Cancelled is told apart from otherwise closed, so the courier can learn the reason. It has to be
 * checked first, as it would also fail the second test.
 */
function openDelivery({ venue, params }: StaffCall): TakeoutSession {
  const session = findDelivery(venue, params.id)
  if (session.status === 'cancelled') throw new Refusal(409, 'COURIER_CANCELLED')
  if (session.status !== 'seated') throw new Refusal(409, 'ORDER_NOT_OPEN')
  return session
}

function ownDelivery(call: StaffCall): TakeoutSession {
  const session = openDelivery(call)
  checkIsTheirs(session, call.user)
  return session
}

function changed({ publish }: StaffCall, { id: sessionId }: TakeoutSession) {
  publish('takeout.changed', { sessionId })
}

function take(call: StaffCall) {
  const session = openDelivery(call)
  const delivery = deliveryOf(session)
  // Taking one's own order again does nothing and succeeds, so a repeated request does no harm.
  // Somebody else's order is refused. This comes before the duty check, so a repeat works off duty
  // too.
  if (delivery.courierUserId) return checkIsTheirs(session, call.user)
  if (!couriersReadyOf(call.venue).has(call.user.id)) throw new Refusal(409, 'COURIER_NOT_AT_WORK')
  delivery.courierUserId = call.user.id
  changed(call, session)
}

function depart(call: StaffCall) {
  const session = ownDelivery(call)
  // A second departure must not give the order out again or move leftAt.
  if (isOnRoad(session)) return
  if (takeoutStatus(session) !== 'ready') throw new Refusal(409, 'COURIER_TOO_EARLY')
  // The id has to be passed although the order already has it: takeToTheRoad assigns both fields,
  // and an omitted id would overwrite the owner with undefined.
  takeToTheRoad(call, session, call.user.id)
  changed(call, session)
}

interface DeliveredBody {
  outcome?: unknown
  note?: unknown
  photoBase64?: unknown
}

/** A photo as it stands in a page: nothing that a page would run. */
function photoOf(value: unknown): string | undefined {
  if (value === undefined) return undefined
  const photo = textOf(value)
  // The whole value must be a base64 data URL of one of three image types; a link or an SVG is
  // refused. A missing photo is fine and was let through above.
  if (!/^data:image\/(jpeg|png|webp);base64,[\w+/=]+$/.test(photo)) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return photo
}

function deliver(call: StaffCall<DeliveredBody>) {
  const { outcome, note, photoBase64 } = call.body
  // Built before the order is touched, so a bad outcome, note or photo stops the request before
  // payment is taken.
  const proof = {
    at: new Date().toISOString(),
    outcome: choiceOf(outcome, deliveryOutcomes),
    note: note === undefined ? undefined : textOf(note),
    photo: photoOf(photoBase64),
  }
  const session = ownDelivery(call)
  if (!isOnRoad(session)) throw new Refusal(409, 'COURIER_TOO_EARLY')
  // The courier has the guest's money now.
  const owed = amountToCollect(session)
  // Nothing is owed when the order was paid before or isn't paid at the door, and then no payment
  // is booked.
  if (owed) takePayment(call, session, owed.method)
  deliveryOf(session).proof = proof
  endSession(call, session)
  changed(call, session)
}

/** Also what is on the road: couriers meet. */
function handTo(call: StaffCall<{ toUserId?: unknown }>, session: TakeoutSession) {
  // The receiver has to be ready now; a courier's role alone isn't enough. Whether the caller may
  // give the order away is for the callers of this function to check.
  const toUserId = textOf(call.body.toUserId)
  const ready = couriersReadyOf(call.venue)
  if (!ready.has(toUserId)) throw new Refusal(409, 'COURIER_NOT_AT_WORK')
  deliveryOf(session).courierUserId = toUserId
  changed(call, session)
}

/** What is written about the whole order stands at its first dish. */
function chatLine({ lines }: TakeoutSession): SessionLine {
  // Skips cancelled dishes, so the chat moves to the next dish if the first one is cancelled. With
  // none left there is nowhere to write.
  const line = lines.find(({ status }) => status !== 'cancelled')
  if (!line) throw new Refusal(409, 'ORDER_NOT_OPEN')
  return line
}

export const deliveryStepEndpoints: Endpoint[] = [
  staff('POST', '/delivery/:id/take', take),
  staff('POST', '/delivery/:id/depart', depart),
  staff('POST', '/delivery/:id/delivered', deliver),

  staff('POST', '/delivery/:id/release', (call) => {
    const session = ownDelivery(call)
    // What has left the house can't go back to the waiting orders, but it can still be transferred
    // to another ready courier.
    if (isOnRoad(session)) throw new Refusal(409, 'ORDER_NOT_OPEN')
    deliveryOf(session).courierUserId = undefined
    changed(call, session)
  }),

  staff<{ toUserId?: unknown }>('POST', '/delivery/:id/transfer', (call) =>
    handTo(call, ownDelivery(call)),
  ),

  management<{ toUserId?: unknown }>('POST', '/delivery/:id/assign', (call) => {
    const session = openDelivery(call)
    const { courierUserId } = deliveryOf(session)
    // Management can give out a free order or repeat the same choice, but not take an order from
    // its courier here: that one has to release or transfer it first.
    if (courierUserId && courierUserId !== call.body.toUserId) {
      throw new Refusal(409, 'DELIVERY_TAKEN')
    }
    handTo(call, session)
  }),

  staff<{ text?: unknown }>('POST', '/delivery/:id/ask', (call) => {
    const session = ownDelivery(call)
    const text = textOf(call.body.text)
    const line = chatLine(session)
    line.chat.push({ id: newId(), sender: 'staff', text, lang: 'pl', readByStaff: true })
    call.publish('chat.changed', { sessionId: session.id, orderItemId: line.id })
  }),

  staff('GET', '/delivery/:id/chat', (call) => {
    const { chat } = chatLine(ownDelivery(call))
    // Reading the chat marks all of its messages as read by staff, so this GET changes state.
    for (const message of chat) message.readByStaff = true
    return chat
  }),
]
