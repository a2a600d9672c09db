import type { StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { daysKept } from './book/visits.ts'

/** Business days, both included. */
export interface Period {
  from: string
  to: string
}

/** How many days a report is asked for; a month without a word. */
export function askedDays({ query }: Pick<StaffCall, 'query'>): number {
  const days = Number(query.get('days') ?? 30)
  return Number.isInteger(days) && days > 0 ? Math.min(days, daysKept) : 30
}

/** The last business days up to now, today included. */
export function lastDays(venue: Venue, days: number): Period {
  const to = businessDay(venue)
  return { from: dayLater(to, 1 - days), to }
}

export function periodOf(call: StaffCall): Period {
  return lastDays(call.venue, askedDays(call))
}
