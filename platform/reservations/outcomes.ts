import type { Venue } from '../server/world.ts'
import { chanceOf } from '../stats/book/chance.ts'
import type { Visit } from '../stats/book/records.ts'
import { bookOf } from '../stats/book/visits.ts'
import type { Period } from '../stats/period.ts'
import { businessDay, momentAt, venueDay } from '../venue/clock.ts'
import { bookingsOf } from './bookings.ts'

/** A booking that is over, or whose guests have come. */
export interface BookingOutcome {
  day: string
  startAt: string
  madeAt: string
  partySize: number
  outcome: 'honored' | 'noshow' | 'cancelled'
}

/** Of twenty guests who book, so many call in each hour from nine on. */
const callsFrom9 = [1, 1, 2, 2, 1, 1, 1, 2, 3, 3, 2, 1]
const hours = callsFrom9.map((_, index) => 9 + index)
/** How many more bookings there were that guests called off. */
const calledOff = 0.14

/** When somebody booked who came on that day: mostly a day or two before. */
function rememberedBooking(venue: Venue, visit: Visit): BookingOutcome[] {
  const { id, day, startAt, partySize = 2, status } = visit
  const chance = chanceOf(`${id} booked`)
  const before = chance.pick([0, 1, 2, 3, 5, 8, 14], (days) => 6 / (days + 1)) ?? 1
  const hour = chance.pick(hours, (one) => callsFrom9[one - 9] ?? 0) ?? 12
  const booked = momentAt(
    venue,
    venueDay(venue, new Date(Date.parse(startAt) - before * 86_400_000)),
    `${String(hour).padStart(2, '0')}:00`,
  )
  const madeAt = new Date(Math.min(+booked, Date.parse(startAt) - 30 * 60_000)).toISOString()
  const booking = { day, startAt, madeAt, partySize }
  const others = chance.happens(calledOff) ? [{ ...booking, outcome: 'cancelled' as const }] : []
  return [{ ...booking, outcome: status === 'noshow' ? 'noshow' : 'honored' }, ...others]
}

/** What became of the bookings for these days. Those that still wait for their guests aren't told. */
export function bookingOutcomes(venue: Venue, { from, to }: Period): BookingOutcome[] {
  const remembered = bookOf(venue)
    .filter(({ origin, day }) => origin === 'reservation' && from <= day && day <= to)
    .flatMap((visit) => rememberedBooking(venue, visit))
  const known = bookingsOf(venue).flatMap((booking): BookingOutcome[] => {
    const { status, startAt, madeAt = startAt, partySize } = booking
    const day = businessDay(venue, new Date(startAt))
    if (status === 'reserved' || status === 'pending' || day < from || day > to) return []
    const isHonored = status === 'seated' || status === 'closed'
    return [{ day, startAt, madeAt, partySize, outcome: isHonored ? 'honored' : status }]
  })
  return [...remembered, ...known]
}
