/*
 * Splits a party's order into numbered bills and lets one bill leave for another table. A line
 * belongs to a bill through its billNo, and the session's splitCount says which numbers exist,
 * with 0 for an order that isn't split. The endpoints find the running session, check the request
 * and the lines, and only then change them and report it through linesChanged. The helpers that
 * pick unpaid lines and check bill numbers also serve closing, discounts and BLIK.
 */
import { isUnpaidLine } from '../../../src/waiter/orderLines.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { newId, type Venue } from '../../server/world.ts'
import { checkNotBeingPaid } from './blikPayments.ts'
import { linesChanged, record } from '../changes.ts'
import { seatParty } from '../tables/seating.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { findLine, runningSession } from '../service.ts'
import { endSession } from '../tables/sessionEnd.ts'
import { freeTable } from '../tables/tables.ts'

/** What is still to pay, on one bill or by the whole party. */
export function linesToPay({ lines }: TableSession, billNo?: number): SessionLine[] {
  // Without a bill number every unpaid line counts, also those that no bill has yet.
  return lines.filter(
    (line) => isUnpaidLine(line) && (billNo === undefined || line.billNo === billNo),
  )
}

/** The number of one of the session's bills. */
export function billOf({ splitCount }: TableSession, value: unknown): number {
  const exists = typeof value === 'number' && Number.isInteger(value)
  // Bills are numbered from 1 to splitCount, so an order that isn't split has no valid number at
  // all.
  if (!exists || value < 1 || value > splitCount) throw new Refusal(404, 'NOT_FOUND')
  return value
}

/** The bill that is meant; none when it is about the whole party. */
export function optionalBillOf(session: TableSession, value: unknown): number | undefined {
  return value === undefined ? undefined : billOf(session, value)
}

/** A line that its party still has to pay. */
function unpaidLine(venue: Venue, id: string | undefined) {
  const found = findLine(venue, id)
  if (!isUnpaidLine(found.line)) throw new Refusal(409, 'ORDER_LINE_PAID')
  // Paid and being paid are two states: a line in a waiting BLIK payment is still unpaid, but
  // mustn't change under the amount the guest was asked for.
  checkNotBeingPaid(venue, [found.line])
  return found
}

/** Takes so many pieces off a line, which keeps its place, price and part of its discount. */
function splitLine(line: SessionLine, qty: number): SessionLine {
  // One piece off a line of 3 with 1920 off takes 640 and leaves 1280. The rest is found by
  // subtraction, so rounding loses nothing: 100 over 3 pieces becomes 33 and 67.
  const discountMinor = Math.round((line.discountMinor * qty) / line.qty)
  // The copy keeps the bill number too, so both parts stay on the same bill until one is assigned
  // elsewhere.
  const split = { ...line, id: newId(), qty, discountMinor, chat: [] }
  line.qty -= qty
  line.discountMinor -= discountMinor
  return split
}

type BillCall = StaffCall<{ billNo?: unknown; qty?: unknown; name?: unknown; toTableId?: unknown }>

function moveSeat(call: BillCall) {
  const { venue, params, body } = call
  const session = runningSession(venue, params.id)
  const billNo = billOf(session, body.billNo)
  const lines = linesToPay(session, billNo)
  if (lines.length === 0) throw new Refusal(409, 'ORDER_PAID_ALREADY')
  checkNotBeingPaid(venue, lines)
  const table = freeTable(venue, body.toTableId)

  // The name written on the bill becomes the guest's name at the new table.
  const target = seatParty(call, { tableId: table.id, guestName: session.billNames[billNo] })
  // Only the unpaid lines leave. What this bill has paid already stays in the old session's total.
  session.lines = session.lines.filter((line) => !lines.includes(line))
  // The numbers belong to the old session's split and would mean nothing, or another bill, at the
  // new table.
  for (const line of lines) line.billNo = undefined
  target.lines.push(...lines)
  record(call, session, 'seat_moved', { detail: `→ ${table.label}` })
  linesChanged(call, target)
  linesChanged(call, session)

  // Asked after the lines have left: if nobody else owes anything, the old session ends with the
  // move.
  const sourceClosed = linesToPay(session).length === 0
  if (sourceClosed) endSession(call, session)
  return { sourceClosed }
}

export const billEndpoints: Endpoint[] = [
  // The first bill is what splits the order.
  staff('POST', '/sessions/:id/bills', (call) => {
    const session = runningSession(call.venue, call.params.id)
    if (session.objectType !== 'table') throw new Refusal(404, 'NOT_FOUND')
    // The new count is also the new bill's number, so numbers run from 1 without gaps.
    const billNo = ++session.splitCount
    linesChanged(call, session)
    return { billNo }
  }),

  staff<{ splitCount?: unknown }>('PATCH', '/sessions/:id/split', (call) => {
    const session = runningSession(call.venue, call.params.id)
    // This call only undoes a split; bills are added one at a time by the call above.
    if (call.body.splitCount !== 0) throw new Refusal(400, 'BAD_REQUEST')
    if (session.closedBills.length) throw new Refusal(409, 'BILL_ALREADY_CLOSED')
    // All lines are checked, since each of them loses its bill number. A waiting payment for one
    // bill blocks the whole undoing.
    checkNotBeingPaid(call.venue, session.lines)
    for (const line of session.lines) line.billNo = undefined
    Object.assign(session, { splitCount: 0, billNames: {}, billMethods: {} })
    linesChanged(call, session)
  }),

  staff<{ billNo?: unknown }>('PATCH', '/sessions/items/:id/assign', (call) => {
    const { session, line } = unpaidLine(call.venue, call.params.id)
    const billNo = billOf(session, call.body.billNo)
    if (session.closedBills.includes(billNo)) throw new Refusal(409, 'BILL_ALREADY_CLOSED')
    line.billNo = billNo
    linesChanged(call, session)
  }),

  staff<{ qty?: unknown }>('PATCH', '/sessions/items/:id/split-line', (call) => {
    const { session, line } = unpaidLine(call.venue, call.params.id)
    const { qty } = call.body
    // At least one piece has to stay behind, so a line of 3 gives away 1 or 2 and a line of 1
    // can't be split.
    if (typeof qty !== 'number' || !Number.isInteger(qty) || qty < 1 || qty >= line.qty) {
      throw new Refusal(400, 'BAD_REQUEST')
    }
    session.lines.splice(session.lines.indexOf(line) + 1, 0, splitLine(line, qty))
    linesChanged(call, session)
  }),

  staff<{ name?: unknown }>('PATCH', '/sessions/:id/bills/:billNo', (call) => {
    const session = runningSession(call.venue, call.params.id)
    // The number comes from the path as text. What isn't a number turns into NaN, which billOf
    // refuses.
    const billNo = billOf(session, Number(call.params.billNo))
    if (typeof call.body.name !== 'string') throw new Refusal(400, 'BAD_REQUEST')
    session.billNames[billNo] = call.body.name.trim()
    linesChanged(call, session)
  }),

  staff('POST', '/sessions/:id/move-seat', moveSeat),
]
