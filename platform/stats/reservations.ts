/*
 * Builds the reservation statistics of a period from two sources. Booking outcomes give the
 * totals, hours and weekdays, while visits in the book give the mix of ways in which seated guests
 * came. The two totals need not agree, since a walk-in is a visit without a booking. Everything is
 * computed anew on each request.
 */
import type { ReservationsReport } from '../../src/stats/records.ts'
import { bookingOutcomes, type BookingOutcome } from '../reservations/outcomes.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { venueTime, weekdayOf } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { visitsBetween } from './book/visits.ts'
import { periodOf } from './period.ts'
import { averageOf, shareOf } from './share.ts'

/**
 * Time between making a booking and its start: made at 10:00 for 18:30 the same day, it is 8.5
 * hours.
 */
const leadHours = ({ startAt, madeAt }: BookingOutcome) =>
  (Date.parse(startAt) - Date.parse(madeAt)) / 3_600_000

/**
 * Shares have different wholes. With 6 honored, 2 missed and 2 cancelled, honored is 60 % and
 * cancelled 20 % of all 10, but no-shows are 25 % of 8. Lead time averages all bookings, party
 * size and covers just the honored ones.
 */
function bookingFigures(bookings: readonly BookingOutcome[]): ReservationsReport['bookings'] {
  const count = (wanted: BookingOutcome['outcome']) =>
    bookings.filter(({ outcome }) => outcome === wanted).length
  const [honored, noshow, cancelled] = [count('honored'), count('noshow'), count('cancelled')]
  const came = bookings.filter(({ outcome }) => outcome === 'honored')
  return {
    total: bookings.length,
    honored,
    honoredPct: shareOf(honored, bookings.length),
    noshow,
    // Of those who were waited for.
    noshowPct: shareOf(noshow, honored + noshow),
    cancelled,
    cancelledPct: shareOf(cancelled, bookings.length),
    avgLeadHours: averageOf(bookings.map(leadHours)),
    avgPartySize: averageOf(came.map(({ partySize }) => partySize)),
    covers: came.reduce((sum, { partySize }) => sum + partySize, 0),
  }
}

function reservationsReport(call: StaffCall): ReservationsReport {
  const { venue } = call
  const period = periodOf(call)
  const bookings = bookingOutcomes(venue, period)
  // Counter, pickup and delivery orders seat nobody, so they stay out of the mix.
  const seated = visitsBetween(venue, period.from, period.to).filter(
    ({ channel, status }) =>
      (channel === 'table' || channel === 'bar') && status !== 'noshow' && status !== 'cancelled',
  )
  const from = (wanted: string) => seated.filter(({ origin }) => origin === wanted).length
  const [reservation, walkin, guest] = [from('reservation'), from('walkin'), from('guest')]
  // The hour at which a booking was made, on the venue's clock, and not the hour it is for: 09:45
  // gives 9.
  const made = bookings.map(({ madeAt }) => Number(venueTime(venue, new Date(madeAt)).slice(0, 2)))
  return {
    bookings: bookingFigures(bookings),
    mix: {
      total: seated.length,
      reservation,
      reservationPct: shareOf(reservation, seated.length),
      walkin,
      walkinPct: shareOf(walkin, seated.length),
      guest,
      guestPct: shareOf(guest, seated.length),
    },
    byHour: Array.from({ length: 24 }, (_, hour) => ({
      hour,
      bookings: made.filter((one) => one === hour).length,
    })),
    byDow: Array.from({ length: 7 }, (_, dow) => {
      // Weekdays go by the booking's own day, unlike the hours, which go by the moment of booking.
      const own = bookings.filter(({ day }) => weekdayOf(day) === dow)
      const missed = own.filter(({ outcome }) => outcome === 'noshow')
      return { dow, bookings: own.length, noshow: missed.length }
    }),
  }
}

export const reservationStatsEndpoints: Endpoint[] = [
  management('GET', '/stats/reservations', reservationsReport),
]
