/*
 * Answers the staff's calls about reservations, from the tables free at a given moment to booking,
 * changing, seating, no-shows and cancelling. A handler looks the booking up in the venue's kept
 * list, checks it, and then changes that same object in place. The checks come before the first
 * write, so a Refusal from one of them leaves the booking as it was. Events go out after the write
 * because their details are read from the changed booking. Whether a table can be had is decided
 * by statusAt, which works from the same list and the current settings.
 */
import type { Reservation } from '../../src/floor/records.ts'
import type {
  FloorAvailabilityRoom,
  NewReservation,
  ReservationChange,
} from '../../src/reservations/records.ts'
import { diningRoomsOf, floorOf, tableById } from '../floor/plan.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { newId, type Venue } from '../server/world.ts'
import { partyAt, seatParty } from '../service/tables/seating.ts'
import { venueDay } from '../venue/clock.ts'
import { isOpenAt } from '../venue/openingHours.ts'
import { statusAt } from './availability.ts'
import { bookingsOf, findBooking, reservation, type Booking } from './bookings.ts'
import { reservationSettingsEndpoints, reservationSettingsOf } from './settings.ts'

const minute = 60_000
/** Whoever books for "now" means the quarter of an hour that runs. */
const justNow = 15 * minute

/** The part of a reservation that alerts and marks on the map are made of. */
export function eventDetail(venue: Venue, booking: Booking) {
  // The kept booking holds only table ids, so the labels and the room name are worked out from the
  // floor plan on each call.
  const { id, tableLabels, roomName, startAt, partySize, guestName } = reservation(venue, booking)
  // A party at joined tables 2 and 3 reads "2 + 3"; a booking without a table gives an empty
  // label.
  const tableLabel = tableLabels.join(' + ')
  return { reservationId: id, tableLabel, roomName, startAt, partySize, guestName }
}

/**
 * Seating, edits, no-shows and their undoing all end here; new and cancelled bookings publish
 * events of their own.
 */
function bookingChanged(call: StaffCall, booking: Booking, kind: string) {
  call.publish('reservation.changed', { ...eventDetail(call.venue, booking), kind })
  call.publish('table.state.changed')
}

function seatGuests(call: StaffCall, booking: Booking) {
  const tableId = booking.tableIds[0]
  // Checked before the booking is touched, so a refusal at an occupied table doesn't leave it
  // marked as seated.
  if (partyAt(call.venue, { tableId })) throw new Refusal(409, 'SCAN_TABLE_BUSY')
  booking.status = 'seated'
  booking.seatedAt = new Date().toISOString()
  // This id ties the booking to its party: reservation() reports a seated booking as closed once
  // no seated session has it.
  booking.sessionId = seatParty(call, { tableId, guestName: booking.guestName }).id
  bookingChanged(call, booking, 'seated')
}

/**
 * A booking to strike off. Guests who sit at their table are there, and those who have cancelled owe
 * nothing, whatever a stale list says.
 */
function missingParty({ venue, params }: StaffCall): Booking {
  const booking = findBooking(venue, params.id)
  if (booking.status === 'seated') throw new Refusal(409, 'TABLE_ALREADY_OPEN')
  if (booking.status === 'cancelled') throw new Refusal(409, 'RESERVATION_NOT_EDITABLE')
  return booking
}

/**
 * The order matters: without a fee or a card no refusal is used up. With refusedCharges at 1, the
 * first call returns "failed" and leaves 0, and the next returns "charged". A fee of 0 counts as
 * no fee.
 */
function chargeNoShow(booking: Booking): Reservation['noShowChargeStatus'] {
  if (!booking.noShowFeeAmount) return 'no_fee'
  if (!booking.guestAuthorized) return 'no_card'
  if (!booking.refusedCharges) return 'charged'
  booking.refusedCharges--
  return 'failed'
}

/** When the table is given up again. */
function endOf({ venue }: StaffCall, startAt: string): string {
  // With 90 minutes set, 18:00 ends at 19:30. The cleaning gap isn't part of it, since statusAt
  // adds that itself. The result is stored, so a later change of the setting doesn't move it.
  const { reservationDurationMin } = reservationSettingsOf(venue)
  return new Date(Date.parse(startAt) + reservationDurationMin * minute).toISOString()
}

/** Turns down a table that others have by then, however much somebody wants it. */
function checkFree(call: StaffCall, tableId: string, startAt: string, except?: Booking) {
  if (!tableById(call.venue, tableId)) throw new Refusal(404, 'NOT_FOUND')
  const status = statusAt(call.venue, { id: tableId }, Date.parse(startAt), except)
  // "soon" is refused as well: with 90 minutes and a gap of 10, guests at 16:25 would need the
  // table until 18:05, too long if others come at 18:00.
  if (status !== 'free') throw new Refusal(409, 'SCAN_TABLE_BUSY')
}

function book(call: StaffCall<NewReservation>) {
  const { venue, body } = call
  const { tableId, partySize, guestName, guestPhone, force } = body
  const startAt = asMoment(body.startAt)
  checkFree(call, tableId, startAt)
  // At 18:10 sharp a start of 17:55 still passes and 17:54 doesn't. force lifts this check and the
  // next, but not checkFree above.
  if (!force && Date.parse(startAt) < Date.now() - justNow) throw new Refusal(409, 'RES_IN_PAST')
  if (!force && !isOpenAt(venue, new Date(startAt))) throw new Refusal(409, 'RES_OUTSIDE_HOURS')
  const booking: Booking = {
    id: newId(),
    madeAt: new Date().toISOString(),
    startAt,
    endAt: endOf(call, startAt),
    partySize,
    guestName,
    guestPhone,
    status: 'reserved',
    tableIds: [tableId],
    noShowFeeAmount: reservationSettingsOf(venue).reservationNoShowFee,
    guestAuthorized: false,
  }
  // Nothing is awaited between checkFree and this push, so two calls for one table can't both find
  // it free.
  bookingsOf(venue).push(booking)
  call.publish('reservation.created', eventDetail(call.venue, booking))
  call.publish('table.state.changed')
}

function changeBooking(call: StaffCall<ReservationChange>) {
  const booking = findBooking(call.venue, call.params.id)
  if (booking.status !== 'reserved' && booking.status !== 'pending') {
    throw new Refusal(409, 'RESERVATION_NOT_EDITABLE')
  }
  const { partySize, guestName, guestPhone, tableId } = call.body
  const asked = asMoment(call.body.startAt)
  // People choose minutes; the seconds of the hour that was booked are no other hour.
  const isSameHour = asked.slice(0, 16) === booking.startAt.slice(0, 16)
  // Both texts are in UTC, and their first 16 characters run from the year to the minute: 18:00:00
  // sent for a booking kept at 18:00:42 keeps the 42 seconds.
  const startAt = isSameHour ? booking.startAt : asked
  // Naming a table counts as a move even if it is the one already booked.
  const moved = !isSameHour || !!tableId
  // Tables that were joined for the party stay joined when only the hour changes.
  const tableIds = tableId ? [tableId] : booking.tableIds
  // Each table is checked before any field changes. The booking itself is left out, or it would
  // block its own table when moved by a quarter of an hour.
  if (moved) for (const id of tableIds) checkFree(call, id, startAt, booking)
  // Otherwise a booking made for 120 minutes would shrink to the set duration when only a phone
  // number changes.
  if (!isSameHour) booking.endAt = endOf(call, startAt)
  Object.assign(booking, {
    startAt,
    partySize,
    tableIds,
    guestName: guestName ?? booking.guestName,
    guestPhone: guestPhone ?? booking.guestPhone,
  })
  bookingChanged(call, booking, moved ? 'moved' : 'details')
}

/**
 * Brings any offset to UTC, so 18:00+02:00 becomes 16:00Z; comparing and sorting start times as
 * text relies on this. An empty text is refused too.
 */
function asMoment(text: string): string {
  const moment = new Date(text)
  if (Number.isNaN(moment.getTime())) throw new Refusal(400, 'RES_TIME_INVALID')
  return moment.toISOString()
}

export const reservationEndpoints: Endpoint[] = [
  staff('GET', '/reservations/floor-availability', ({ venue, query }): FloorAvailabilityRoom[] => {
    const at = Date.parse(asMoment(query.get('at') ?? ''))
    const { tables, elements } = floorOf(venue)
    return diningRoomsOf(venue).map((room) => ({
      room,
      tables: tables
        .filter(({ roomId }) => roomId === room.id)
        .map((table) => ({ ...table, status: statusAt(venue, table, at) })),
      elements: elements.filter(({ roomId }) => roomId === room.id),
    }))
  }),

  staff('GET', '/reservations/day', ({ venue, query }) =>
    bookingsOf(venue)
      .filter(({ startAt }) => venueDay(venue, new Date(startAt)) === query.get('date'))
      .sort((a, b) => a.startAt.localeCompare(b.startAt))
      .map((booking) => reservation(venue, booking)),
  ),

  staff('POST', '/reservations', book),

  staff('PATCH', '/reservations/:id', changeBooking),

  staff('POST', '/reservations/:id/seat', (call) =>
    seatGuests(call, findBooking(call.venue, call.params.id)),
  ),

  staff('POST', '/reservations/:id/confirm-presence', (call) =>
    seatGuests(call, findBooking(call.venue, call.params.id)),
  ),

  staff('POST', '/reservations/:id/no-show', (call) => {
    // A booking already marked as a no-show gets through, so a charge that failed can be tried
    // again with the same call.
    const booking = missingParty(call)
    booking.status = 'noshow'
    booking.noShowChargeStatus = chargeNoShow(booking)
    bookingChanged(call, booking, 'noshow')
    const { noShowChargeStatus, noShowFeeAmount } = booking
    return { noShowChargeStatus, noShowFeeAmount }
  }),

  staff('POST', '/reservations/:id/undo-no-show', (call) => {
    const booking = findBooking(call.venue, call.params.id)
    if (booking.status !== 'noshow') throw new Refusal(409, 'RESERVATION_NOT_EDITABLE')
    booking.status = 'reserved'
    // Only money that was taken is given back; "failed", "no_card" and "no_fee" stay as they are.
    if (booking.noShowChargeStatus === 'charged') booking.noShowChargeStatus = 'refunded'
    bookingChanged(call, booking, 'noshow')
    return { noShowChargeStatus: booking.noShowChargeStatus }
  }),

  staff('PATCH', '/reservations/:id/cancel', (call) => {
    const booking = missingParty(call)
    // The booking stays in the list, but statusAt counts only reserved and pending ones, so it no
    // longer holds its table.
    booking.status = 'cancelled'
    booking.cancelledBy = 'staff'
    booking.cancelledAt = new Date().toISOString()
    call.publish('reservation.cancelled', { ...eventDetail(call.venue, booking), by: 'staff' })
    call.publish('table.state.changed')
  }),

  ...reservationSettingsEndpoints,
]
