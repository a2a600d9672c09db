/*
 * Turns the sessions and bookings of the service into visits, the form that the statistics read.
 * For each session visitOf gathers who served it, where it sat and how it was paid, and hands its
 * lines to visitLine one by one. Where a session has only a name and no user id, namedPerson looks
 * the id up. Bookings given up as no-shows become visits without lines. Nothing is kept between
 * calls, so a visit shows its session as it stands when asked.
 */
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { lineValue } from '../../../src/waiter/orderLines.ts'
import { cashiersOf } from '../../fiscal/cashiers.ts'
import { bookingsOf, reservation } from '../../reservations/bookings.ts'
import type { Venue } from '../../server/world.ts'
import { sessionTotal } from '../../service/payment/sessionTotal.ts'
import type { SessionLine, TableSession } from '../../service/records.ts'
import { placeOf } from '../../service/tables/places.ts'
import { businessDay } from '../../venue/clock.ts'
import type { Visit, VisitLine } from './records.ts'

/** What guests order from their phones stands under the application's name. */
const ownName = 'morenta'

/**
 * Amounts in minor units become major ones here: a discountMinor of 1250 is a discount of 12.5.
 * The kind and the giver of a discount are added only above zero. The caller decides isCancelled,
 * because a cancelled session takes all its lines with it, whatever their own status says.
 */
function visitLine(venue: Venue, line: SessionLine, isCancelled: boolean): VisitLine {
  const { menuItemId, portionName, qty, note, unitPrice, discountMinor, discountLabel } = line
  // Only a made line may borrow a time for readyAt. Served without one, but expected at 18:12, it
  // counts as ready at 18:12; a line still being cooked stays without a time, even if it has an
  // estimate.
  const isMade = line.status === 'served' || line.readyAt !== undefined
  return {
    menuItemId,
    portionName,
    portionFactor: line.portionFactor,
    qty,
    note,
    unitPrice,
    discount: discountMinor / 100,
    ...(discountMinor > 0 && {
      discountKind: discountLabel?.staff ? 'staff' : 'promotion',
      discountBy: discountLabel?.staff
        ? (line.discountById ?? namedPerson(venue, line.takenBy))
        : undefined,
      promotionId: line.staffDiscountId,
    }),
    ...(isCancelled && {
      cancelled: true,
      cancelledBy: line.cancelledById ?? namedPerson(venue, line.cancelledBy),
      afterUse: line.lostGoods,
    }),
    orderedAt: line.createdAt,
    readyAt: line.readyAt ?? (isMade ? (line.readyEtaAt ?? line.createdAt) : undefined),
    // Also of what the guests have had and nobody paid for.
    servedAt: line.status === 'served' ? servedAt(line) : line.servedAt,
    billNo: line.billNo,
    receiptNo: line.receiptNo,
  }
}

/** Of what the evening began with, nobody wrote it down: such dishes were taken out at once. */
function servedAt({ servedAt: told, readyAt, readyEtaAt, createdAt }: SessionLine): string {
  // From the most exact moment to the roughest: a served line without servedAt that was ready at
  // 18:20 counts as served at 18:20.
  return told ?? readyAt ?? readyEtaAt ?? createdAt
}

/** Of the evening's beginning; whoever really served left their user id. */
function namedPerson(venue: Venue, name: string | undefined): string | undefined {
  return cashiersOf(venue).get(name ?? '')
}

/** A party of yesterday or today, as the service knows it. */
export function visitOf(venue: Venue, session: TableSession): Visit {
  const { id, openedAt, objectType, takeout, lines, status } = session
  const { tableLabel, stoolNo } = placeOf(venue, session)
  // Lines that name nobody are passed over like those of the application, so the first waiter
  // found stands for the whole visit.
  const taken = lines.find(({ takenBy }) => takenBy && takenBy !== ownName)
  const booking = bookingsOf(venue).find(({ sessionId }) => sessionId === id)
  // A session without lines isn't self-service: nobody has ordered yet, so it counts as a walk-in
  // unless it was booked.
  const self = lines.length > 0 && !taken
  const worth = lines.filter((line) => line.status !== 'cancelled').map(lineValue)
  // Charges are what the total holds beyond the lines still standing: a total of 104 over lines of
  // 60 and 40 leaves 4.
  const total = sessionTotal(venue, session)
  const isPrepaid = takeout?.payment === 'aggregator'
  // A booking goes before self-service when the origin is chosen, so booked guests who order by
  // phone still count as a reservation.
  return {
    id,
    day: businessDay(venue, new Date(openedAt)),
    startAt: openedAt,
    channel: takeout?.channel ?? (objectType === 'bar' ? 'bar' : 'table'),
    origin: booking ? 'reservation' : self ? 'guest' : 'walkin',
    tableLabel,
    stoolNo,
    pickupCode: takeout?.pickupCode,
    provider: takeout?.provider ?? undefined,
    courierId: takeout?.delivery?.courierUserId,
    handedOverAt: takeout?.delivery?.leftAt,
    partySize: booking?.partySize,
    staffId: taken?.takenById ?? namedPerson(venue, taken?.takenBy),
    self,
    method: isPrepaid ? 'prepaid' : (session.paymentMethod ?? takeout?.paidMethod ?? undefined),
    paidAt: takeout?.paidAt ?? lines.findLast(({ paidAt }) => paidAt)?.paidAt,
    tip: session.tipsPaid || undefined,
    tipTakenBy: session.tipsTakenById,
    promisedTip: session.tipAmount,
    charges: status === 'cancelled' ? 0 : roundMoney(total - sumMoney(worth)),
    splitCount: session.splitCount || undefined,
    status: status === 'seated' ? 'open' : status,
    payFailed: session.paymentsFailed,
    lines: lines.map((line) =>
      visitLine(venue, line, status === 'cancelled' || line.status === 'cancelled'),
    ),
  }
}

/** Guests who were expected, and whom somebody has given up. */
export function missedVisits(venue: Venue): Visit[] {
  // With no lines such a visit is no bill and brings no revenue, yet it still counts as a visit on
  // the day it was booked for.
  return bookingsOf(venue)
    .filter(({ status }) => status === 'noshow')
    .map((booking) => ({
      id: booking.id,
      day: businessDay(venue, new Date(booking.startAt)),
      startAt: booking.startAt,
      channel: 'table',
      origin: 'reservation',
      tableLabel: reservation(venue, booking).tableLabels.join(' + '),
      partySize: booking.partySize,
      self: false,
      status: 'noshow',
      lines: [],
    }))
}
