import type { StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'

/** Business days, both included. */
export interface StatsPeriod {
  from: string
  to: string
}

const longest = 366

export function askedDays({ query }: Pick<StaffCall, 'query'>): number {
  const days = Math.floor(Number(query.get('days')))
  return days > 0 ? Math.min(days, longest) : 30
}

/** The last so many business days, today among them. */
export function lastDays(venue: Venue, days: number): StatsPeriod {
  const to = businessDay(venue)
  return { from: dayLater(to, 1 - days), to }
}
