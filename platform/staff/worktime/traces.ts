import { stateOf, type Venue } from '../../server/world.ts'
import { businessDay } from '../../venue/clock.ts'

/** When somebody first and last used the application on a day. */
interface Trace {
  firstAt: string
  lastAt: string
}

const tracesOf = stateOf((_venue: Venue) => new Map<string, Trace>())

/** Tells managers whether somebody was there who forgot to say so. */
export function noteUse(venue: Venue, userId: string) {
  const key = `${businessDay(venue)} ${userId}`
  const lastAt = new Date().toISOString()
  const { firstAt = lastAt } = tracesOf(venue).get(key) ?? {}
  tracesOf(venue).set(key, { firstAt, lastAt })
}

export function traceOn(venue: Venue, userId: string, day: string): Trace | undefined {
  return tracesOf(venue).get(`${day} ${userId}`)
}
