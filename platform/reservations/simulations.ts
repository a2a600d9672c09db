/*
 * Plays the guest's side of reservations: booking, moving to another table and cancelling. The
 * simulations work on the same kept list as the staff's endpoints, so what they do shows up in the
 * day's list and in table statuses. Each changes the booking first and then passes it to tell,
 * which publishes the events and returns the reservation as lists show it.
 */
import type { Reservation } from '../../src/floor/records.ts'
import { tableByLabel } from '../floor/plan.ts'
import { Refusal } from '../server/endpoint.ts'
import type { EventType } from '../server/eventHub.ts'
import { sim, type Simulation, type SimulationCall } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { bookingsOf, reservation, type Booking } from './bookings.ts'
import { eventDetail } from './endpoints.ts'

const minute = 60_000

interface Booked {
  guestName?: string
  table?: string
  inMinutes?: number
  partySize?: number
}

/**
 * The table is named by its label, not its id; each simulation brings its own label for a body
 * that names none.
 */
function tableOf({ venue, body }: SimulationCall<Booked>, otherwise: string) {
  const table = tableByLabel(venue, body.table ?? otherwise)
  if (!table) throw new Refusal(404, 'No such table')
  return table
}

/** The booking that the guest means; without a name, the next one. */
function bookingOf({ venue, body }: SimulationCall<Booked>): Booking {
  // filter makes a new array, so sorting leaves the kept list in its order. Pending bookings
  // aren't found here.
  const booking = bookingsOf(venue)
    .filter(({ status }) => status === 'reserved')
    .sort((a, b) => a.startAt.localeCompare(b.startAt))
    .find(({ guestName }) => !body.guestName || guestName === body.guestName)
  if (!booking) throw new Refusal(404, 'Nobody has booked under that name')
  return booking
}

function tell(call: SimulationCall<Booked>, type: EventType, booking: Booking, more: object = {}) {
  // The extra fields are spread last, so they would win over a detail of the same name.
  call.publish(type, { ...eventDetail(call.venue, booking), ...more })
  call.publish('table.state.changed')
  return reservation(call.venue, booking)
}

export const bookingSimulations: Simulation[] = [
  sim<Booked>('/guest/book', (call): Reservation => {
    const { guestName = 'Anna Nowak', inMinutes = 90, partySize = 2 } = call.body
    const startAt = Date.now() + inMinutes * minute
    // The stay is fixed at 120 minutes here, whatever duration the venue has set.
    const booking: Booking = {
      id: newId(),
      startAt: new Date(startAt).toISOString(),
      endAt: new Date(startAt + 120 * minute).toISOString(),
      partySize,
      guestName,
      guestPhone: '+48 600 100 200',
      status: 'reserved',
      tableIds: [tableOf(call, '1').id],
      guestAuthorized: false,
    }
    bookingsOf(call.venue).push(booking)
    return tell(call, 'reservation.created', booking, { sign: 'bring' })
  }),

  sim<Booked>('/guest/move-booking', (call): Reservation => {
    const booking = bookingOf(call)
    // Replaces the whole list, so a party at joined tables ends up at this one alone.
    booking.tableIds = [tableOf(call, '5').id]
    return tell(call, 'reservation.changed', booking, { kind: 'moved', sign: 'move' })
  }),

  sim<Booked>('/guest/cancel-booking', (call): Reservation => {
    const booking = bookingOf(call)
    booking.status = 'cancelled'
    booking.cancelledBy = 'guest'
    booking.cancelledAt = new Date().toISOString()
    return tell(call, 'reservation.cancelled', booking, { by: 'guest', sign: 'remove' })
  }),
]
