/*
 * Lists a day's reservations and moves a booking on to seated, no-show or cancelled. Each step
 * looks the booking up, checks that the table or the guests allow it, changes the booking in place
 * and then publishes, so that lists and the map follow. Confirming presence and seating run the
 * same code.
 */
import type { Reservation } from '../../src/floor/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { partyAt, seatParty } from '../service/seating.ts'
import { venueDay } from '../venue/clock.ts'
import { bookingsOf, findBooking, reservation, type Booking } from './bookings.ts'

/** The part of a reservation that alerts and marks on the map are made of. */
function eventDetail({ venue }: StaffCall, booking: Booking) {
  const { id, tableLabels, roomName, startAt, partySize, guestName } = reservation(venue, booking)
  // Joined tables read as one label: "5" and "6" become "5 + 6".
  const tableLabel = tableLabels.join(' + ')
  return { reservationId: id, tableLabel, roomName, startAt, partySize, guestName }
}

function bookingChanged(call: StaffCall, booking: Booking, kind: string) {
  call.publish('reservation.changed', { ...eventDetail(call, booking), kind })
  call.publish('table.state.changed')
}

function seatGuests(call: StaffCall, booking: Booking) {
  const tableId = booking.tableIds[0]
  // Checked before the booking is touched, so a refusal leaves its status and time unchanged.
  if (partyAt(call.venue, { tableId })) throw new Refusal(409, 'SCAN_TABLE_BUSY')
  booking.status = 'seated'
  booking.seatedAt = new Date().toISOString()
  seatParty(call, { tableId, guestName: booking.guestName })
  bookingChanged(call, booking, 'seated')
}

/** A booking to strike off. Guests who sit at their table are there, whatever a stale list says. */
function missingParty({ venue, params }: StaffCall): Booking {
  const booking = findBooking(venue, params.id)
  if (booking.status === 'seated') throw new Refusal(409, 'SCAN_TABLE_BUSY')
  return booking
}

function chargeNoShow(booking: Booking): Reservation['noShowChargeStatus'] {
  // A missing fee and a fee of 0 both end here, before authorization matters. The function only
  // works out the status; the caller stores it.
  if (!booking.noShowFeeAmount) return 'no_fee'
  return booking.guestAuthorized ? 'charged' : 'no_card'
}

export const reservationEndpoints: Endpoint[] = [
  staff('GET', '/reservations/day', ({ venue, query }) =>
    bookingsOf(venue)
      .filter(({ startAt }) => venueDay(venue, new Date(startAt)) === query.get('date'))
      .sort((a, b) => a.startAt.localeCompare(b.startAt))
      .map((booking) => reservation(venue, booking)),
  ),

  staff('POST', '/reservations/:id/seat', (call) =>
    seatGuests(call, findBooking(call.venue, call.params.id)),
  ),

  staff('POST', '/reservations/:id/confirm-presence', (call) =>
    seatGuests(call, findBooking(call.venue, call.params.id)),
  ),

  staff('POST', '/reservations/:id/no-show', (call) => {
    // Throws for guests who are already seated, so the lines below can't mark them as absent.
    const booking = missingParty(call)
    booking.status = 'noshow'
    booking.noShowChargeStatus = chargeNoShow(booking)
    bookingChanged(call, booking, 'noshow')
    const { noShowChargeStatus, noShowFeeAmount } = booking
    return { noShowChargeStatus, noShowFeeAmount }
  }),

  staff('PATCH', '/reservations/:id/cancel', (call) => {
    const booking = missingParty(call)
    booking.status = 'cancelled'
    booking.cancelledBy = 'staff'
    booking.cancelledAt = new Date().toISOString()
    // A cancellation has an event of its own that says who cancelled, so it doesn't go through
    // bookingChanged and has to announce the table change itself.
    call.publish('reservation.cancelled', { ...eventDetail(call, booking), by: 'staff' })
    call.publish('table.state.changed')
  }),
]
