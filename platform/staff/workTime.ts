import type { User, Venue, World } from '../server/world.ts'
import { stateOf } from '../server/world.ts'

/** Who has clocked in at a venue and not out again, by user id. */
export const clockedInOf = stateOf((_venue: Venue) => new Set<string>())

export function isClockedIn(world: World, user: User): boolean {
  return world.venues.some((venue) => clockedInOf(venue).has(user.id))
}
