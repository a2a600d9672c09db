import type { FloorTable, Reservation } from '../../src/floor/records.ts'
import { floorOf, roomNameOf } from '../floor/plan.ts'
import { Refusal } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'

/** A reservation as it is kept; the rest of its record follows from the plan and the clock. */
export interface Booking extends Omit<
  Reservation,
  'tableLabels' | 'roomName' | 'seatable' | 'noShowCandidate'
> {
  /** The party at the table, once its guests have come. */
  sessionId?: string
  /** When it was booked. */
  madeAt?: string
  /** The guest's card is refused so many times more. */
  refusedCharges?: number
}

const minute = 60_000
/** A table isn't given to others this long before its guests come. */
const soonWithin = 90 * minute
/** Guests may be this late before anybody worries. */
const patience = 15 * minute

export const bookingsOf = stateOf((venue: Venue) => seedBookings(venue))

function seedBookings(venue: Venue): Booking[] {
  if (venue.isNew) return []
  const { tables } = floorOf(venue)
  const booked = (label: string, inMinutes: number, guestName: string, more?: Partial<Booking>) => {
    const table = tables.find((one) => one.label === label)
    const startAt = Date.now() + inMinutes * minute
    return {
      id: newId(),
      madeAt: new Date(startAt - 26 * 60 * minute).toISOString(),
      startAt: new Date(startAt).toISOString(),
      endAt: new Date(startAt + 120 * minute).toISOString(),
      partySize: table?.maxCapacity ?? 2,
      guestName,
      guestPhone: '+48 601 220 482',
      status: 'reserved' as const,
      tableIds: table ? [table.id] : [],
      guestAuthorized: false,
      ...more,
    }
  }
  return [
    booked('2', 40, 'Anna Kowalska'),
    booked('3', -25, 'Tomasz Lis', { noShowFeeAmount: 50, guestAuthorized: true }),
    booked('22', -4, 'Rodzina Zielińskich', { guestPhone: '+48 512 700 118' }),
    booked('24', -10, 'Ewa Maj', { status: 'pending', partySize: 3 }),
    booked('25', 65, 'Klub Szachowy', { guestPhone: '+48 790 033 905' }),
    booked('21', 150, 'Marta Wójcik', { partySize: 5 }),
    booked('T3', -180, 'Piotr Sowa', {
      noShowFeeAmount: 50,
      guestAuthorized: true,
      refusedCharges: 1,
    }),
    booked('T4', 110, 'Jan Bąk', {
      status: 'cancelled',
      cancelledBy: 'guest',
      cancelledAt: new Date(Date.now() - 50 * minute).toISOString(),
    }),
  ]
}

export function findBooking(venue: Venue, id: string | undefined): Booking {
  const booking = bookingsOf(venue).find((one) => one.id === id)
  if (!booking) throw new Refusal(404, 'NOT_FOUND')
  return booking
}

/** The reservation as lists and live events tell of it. */
export function reservation(venue: Venue, kept: Booking): Reservation {
  const { sessionId, madeAt: _made, refusedCharges: _refused, ...booking } = kept
  const tables = floorOf(venue).tables.filter(({ id }) => booking.tableIds.includes(id))
  const waiting = booking.status === 'reserved'
  const haveLeft = booking.status === 'seated' && !isSeated(venue, sessionId)
  const isNear = Date.parse(booking.startAt) - soonWithin <= Date.now()
  return {
    ...booking,
    status: haveLeft ? 'closed' : booking.status,
    tableLabels: tables.map(({ label }) => label),
    roomName: tables[0] ? roomNameOf(venue, tables[0]) : '',
    seatable: isNear && (waiting || booking.status === 'pending'),
    noShowCandidate: isOverdue(booking),
  }
}

function isSeated(venue: Venue, sessionId: string | undefined): boolean {
  return serviceOf(venue).sessions.some(({ id, status }) => id === sessionId && status === 'seated')
}

export function isOverdue({ status, startAt }: Booking): boolean {
  return status === 'reserved' && Date.now() > Date.parse(startAt) + patience
}

/** The booking that the table is kept for now or will be soon. */
export function bookingAhead(venue: Venue, { id }: Pick<FloorTable, 'id'>): Booking | undefined {
  const now = Date.now()
  return bookingsOf(venue)
    .filter(({ status, tableIds }) => {
      return (status === 'reserved' || status === 'pending') && tableIds.includes(id)
    })
    .filter(({ startAt, endAt }) => {
      return Date.parse(startAt) - soonWithin <= now && now < Date.parse(endAt)
    })
    .sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt))[0]
}
