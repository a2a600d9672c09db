import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { daysKept, visitRevenue, visitsBetween } from './book/visits.ts'

/** What that day of the week has brought on average, before today; 0 without a book. */
export function forecastFor(venue: Venue, day = businessDay(venue)): number {
  const today = businessDay(venue)
  const first = dayLater(today, 1 - daysKept)
  const days: string[] = []
  for (let same = dayLater(day, -7); same >= first; same = dayLater(same, -7)) {
    if (same < today) days.push(same)
  }
  const visits = visitsBetween(venue, first, dayLater(today, -1))
  const takings = visits.filter((visit) => days.includes(visit.day)).map(visitRevenue)
  return days.length ? roundMoney(sumMoney(takings) / days.length) : 0
}
