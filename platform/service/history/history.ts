/*
 * Builds the history of the current day from recent events and from reservations called off today.
 * The events are picked first and decide which sessions are listed. A cancelled reservation has no
 * session, so it is presented as a table session plus one event, both under the reservation's id,
 * which lets a reader join them like the others.
 */
import type {
  SessionHistory,
  SessionHistoryEvent,
  SessionSummary,
} from '../../../src/history/records.ts'
import type { Reservation } from '../../../src/floor/records.ts'
import { bookingsOf, reservation } from '../../reservations/bookings.ts'
import { staff, type Endpoint } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { channelsOf } from '../../venue/channels.ts'
import { businessDay, venueDay, venueTime } from '../../venue/clock.ts'
import { placeOf } from '../tables/places.ts'
import type { TableSession } from '../records.ts'
import { serviceOf } from '../service.ts'

function summary(venue: Venue, session: TableSession): SessionSummary {
  const { tableLabel, barLabel } = placeOf(venue, session)
  return {
    sessionId: session.id,
    objectType: session.objectType,
    channel: session.takeout?.channel,
    label: tableLabel ?? barLabel,
    stoolNo: session.stoolNo,
    pickupCode: session.takeout?.pickupCode,
    openedAt: session.openedAt,
  }
}

/** Guests who called off are part of the day, although nobody sat down. */
function cancelledToday(venue: Venue): Reservation[] {
  const today = businessDay(venue)
  // The day of the cancellation decides, not that of the booking: a table for next week called off
  // today is listed today.
  return bookingsOf(venue)
    .filter(({ cancelledAt }) => cancelledAt && businessDay(venue, new Date(cancelledAt)) === today)
    .map((booking) => reservation(venue, booking))
}

function cancellation(venue: Venue, cancelled: Reservation): SessionHistoryEvent {
  const { id, startAt, cancelledBy: by, cancelledAt = startAt, partySize: n } = cancelled
  const start = new Date(startAt)
  // The day comes with the year first and is turned round for reading.
  const [year, month, day] = venueDay(venue, start).split('-')
  const when = `${day}.${month}.${year} ${venueTime(venue, start)}`
  // Packed as JSON because the event's detail is a single text.
  const detail = { by, table: cancelled.tableLabels.join(' + '), room: cancelled.roomName, when, n }
  return {
    sessionId: id,
    type: 'reservation_cancelled',
    time: cancelledAt,
    detail: JSON.stringify(detail),
    byGuest: by === 'guest',
  }
}

/** A day goes on past midnight, and the next one doesn't begin with its orders. */
const daySoFar = 18 * 3_600_000

export const historyEndpoints: Endpoint[] = [
  staff('GET', '/sessions/history', ({ venue }): SessionHistory => {
    // Both sides are ISO texts in UTC, so comparing them as strings compares the moments. At 02:00
    // the window reaches back to 08:00 of the previous day.
    const begun = new Date(Date.now() - daySoFar).toISOString()
    const history = serviceOf(venue).history.filter(({ time }) => time > begun)
    const current = new Set(history.map(({ sessionId }) => sessionId))
    // A session without an event in the window is left out, even if it is still open.
    const sessions = serviceOf(venue).sessions.filter(({ id }) => current.has(id))
    const cancelled = cancelledToday(venue)
    return {
      sessions: [
        ...sessions.map((session) => summary(venue, session)),
        ...cancelled.map(({ id, tableLabels, cancelledAt, startAt }) => ({
          sessionId: id,
          objectType: 'table' as const,
          label: tableLabels.join(' + '),
          openedAt: cancelledAt ?? startAt,
          cancelledReservation: true,
        })),
      ],
      events: [...cancelled.map((one) => cancellation(venue, one)), ...history],
      currency: channelsOf(venue).currencySymbol,
    }
  }),
]
