import { sumMoney } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater, momentAt, venueDay, venueTime, weekdayOf } from '../venue/clock.ts'
import type { Visit } from './book/records.ts'
import { daysKept, isBill, visitRevenue, visitsBetween } from './book/visits.ts'

/** What earlier days with the same name sold, as far as the venue was open. */
function earlierSales(venue: Venue, day: string) {
  const today = businessDay(venue)
  const sales = visitsBetween(venue, dayLater(today, 1 - daysKept), dayLater(today, -1)).filter(
    (visit) => weekdayOf(visit.day) === weekdayOf(day) && isBill(visit),
  )
  return { sales, days: [...new Set(sales.map((visit) => visit.day))] }
}

function perDay(sales: readonly Visit[], days: readonly string[]): number {
  return days.length ? sumMoney(sales.map(visitRevenue)) / days.length : 0
}

/** What that day of the week usually brings, to ten zloty: nobody can tell more exactly. 0 without a book. */
export function forecastFor(venue: Venue, day = businessDay(venue)): number {
  const { sales, days } = earlierSales(venue, day)
  return Math.round(perDay(sales, days) / 10) * 10
}

/** How late it usually is once as many guests have come as the demo begins with. */
const fullSwing = '18:30'

/**
 * How far the day is. The demo begins with a full hall, whatever the clock says: a morning that has had
 * its evening's guests doesn't get them once more.
 */
function timeOfDay(venue: Venue): string {
  const time = venueTime(venue)
  const isFirstDay = businessDay(venue, venue.begunAt) === businessDay(venue)
  return isFirstDay && time < fullSwing ? fullSwing : time
}

/** What usually still comes in from this time of the day on. */
export function usuallyToCome(venue: Venue): number {
  const today = businessDay(venue)
  const { sales, days } = earlierSales(venue, today)
  const isPastMidnight = venueDay(venue) !== today
  const thisTime = new Map(
    days.map((day) =>
      isPastMidnight
        ? [day, momentAt(venue, dayLater(day, 1), venueTime(venue)).toISOString()]
        : [day, momentAt(venue, day, timeOfDay(venue)).toISOString()],
    ),
  )
  const later = sales.filter(({ day, startAt }) => startAt > (thisTime.get(day) ?? ''))
  return perDay(later, days)
}

/** What the next seven days should bring. */
export function weekForecast(venue: Venue): number {
  const today = businessDay(venue)
  return sumMoney(Array.from({ length: 7 }, (_, days) => forecastFor(venue, dayLater(today, days))))
}
