/*
 * Finds the quietest three hours of a venue's week by sorting past visits into fixed spans of each
 * weekday. Only spans in which the venue is open at both ends compete.
 */
import type { Venue } from '../../server/world.ts'
import type { Visit } from '../../stats/book/records.ts'
import { businessDay, dayLater, momentAt, venueTime, weekdayOf } from '../../venue/clock.ts'
import { isOpenAt } from '../../venue/openingHours.ts'

interface EmptyHours {
  /** 0 is Monday. */
  weekday: number
  from: string
  to: string
  visits: Visit[]
}

const spans = [
  ['12:00', '15:00'],
  ['15:00', '18:00'],
  ['18:00', '21:00'],
] as const

/** The three hours of a week in which fewest guests come although the venue is open. */
export function emptiestHours(venue: Venue, visits: readonly Visit[]): EmptyHours | undefined {
  const arrivals = visits.map((visit) => ({
    visit,
    weekday: weekdayOf(visit.day),
    time: venueTime(venue, new Date(visit.startAt)),
  }))
  const today = businessDay(venue)
  // Seven days from tomorrow on hold each weekday once.
  const week = [1, 2, 3, 4, 5, 6, 7].map((days) => dayLater(today, days))
  const hours = week.flatMap((day) =>
    spans
      .filter((span) => span.every((time) => isOpenAt(venue, momentAt(venue, day, time))))
      .map(([from, to]) => {
        const weekday = weekdayOf(day)
        // The start belongs to a span and the end does not, so a guest who comes at 15:00 counts
        // only from 15:00 to 18:00.
        const own = arrivals.filter(
          (one) => one.weekday === weekday && from <= one.time && one.time < to,
        )
        return { weekday, from, to, visits: own.map(({ visit }) => visit) }
      }),
  )
  // On a tie the earlier span after today wins; without an open span the result is undefined.
  return hours.sort((a, b) => a.visits.length - b.visits.length)[0]
}
