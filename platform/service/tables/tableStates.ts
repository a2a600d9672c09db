/*
 * Works out how each table of a room stands by joining the floor plan, the sessions and the
 * booking ahead. At most one session is picked for a table, then a single status is drawn from it
 * and the booking. Nothing is stored, so a status that depends on the clock changes between two
 * calls without any write.
 */
import type { FloorTable, TableState, TableStatus } from '../../../src/floor/records.ts'
import { isUnpaidLine, orderTotal } from '../../../src/waiter/orderLines.ts'
import { bookingAhead, isOverdue, type Booking } from '../../reservations/bookings.ts'
import { floorOf } from '../../floor/plan.ts'
import type { Venue } from '../../server/world.ts'
import type { TableSession } from '../records.ts'
import { serviceOf } from '../service.ts'

/** Every table of a room as it stands now. */
export function tableStates(venue: Venue, roomId: string | null): TableState[] {
  const { sessions } = serviceOf(venue)
  const byTable = new Map<string, TableSession>()
  for (const session of sessions) {
    // Guests who sit there now come before those who left it to be cleaned.
    const open = session.status === 'seated'
    // A seated session replaces whatever was found before; one that waits for cleaning is taken
    // only while the table has none. The result is the same whichever of the two comes first in
    // the list.
    if (session.tableId && (open || (session.needsCleaning && !byTable.has(session.tableId)))) {
      byTable.set(session.tableId, session)
    }
  }
  return floorOf(venue)
    .tables.filter((table) => table.roomId === roomId)
    .map((table) => tableState(table, byTable.get(table.id), bookingAhead(venue, table)))
}

function tableState(
  table: FloorTable,
  session: TableSession | undefined,
  booking: Booking | undefined,
): TableState {
  // Once the party has left, its lines no longer count towards the total, the held items or the
  // ready dishes.
  const lines = session?.status === 'seated' ? session.lines : []
  return {
    ...table,
    status: tableStatus(session, booking),
    // Whoever confirms unknown guests names them by their booking.
    sessionId: session?.id ?? (booking?.status === 'pending' ? booking.id : undefined),
    guestName: session ? session.guestName : booking?.guestName,
    bookingPhoneTail: session ? undefined : booking?.guestPhone.slice(-3),
    bookingStartAt: booking?.startAt,
    bookingOverdue: (!session && booking && isOverdue(booking)) || undefined,
    orderTotal: lines.some(({ status }) => status !== 'cancelled') ? orderTotal(lines) : undefined,
    waiterNote: session?.waiterNote,
    heldItems: lines.filter(({ status }) => status === 'pending_confirm').length,
    paperReceipt: session?.wantsPaperReceipt ?? false,
    paymentMethod: session?.paymentMethod,
    tipAmount: session?.tipAmount,
    payFailedNote: session?.payFailedNote,
    readyCount: lines.filter(({ status }) => status === 'ready').length,
  }
}

/**
 * The first match wins, so the order is the ranking: a failed payment hides a call, and a call
 * hides the wish to pay.
 */
function tableStatus(session: TableSession | undefined, booking: Booking | undefined): TableStatus {
  if (session?.status === 'seated') {
    if (session.payFailedNote !== undefined) return 'pay_failed'
    if (session.callsWaiter) return 'call'
    if (session.asksForBill) return 'payment'
    if (session.lines.some((line) => line.receiptNo && isUnpaidLine(line))) return 'receipt_out'
    return booking ? 'seated_soon' : 'seated'
  }
  if (session) return 'cleanup'
  if (!booking) return 'free'
  if (booking.status === 'pending') return 'pending'
  // A booking for 18:00 is 'soon' at 17:55 and 'reserved' from 18:00 on.
  return Date.parse(booking.startAt) <= Date.now() ? 'reserved' : 'soon'
}
