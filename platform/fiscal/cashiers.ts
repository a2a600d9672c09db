import { stateOf, type Venue } from '../server/world.ts'

/** Who is behind the first names on the receipts that the evening begins with. */
export const cashiersOf = stateOf((_venue: Venue) => new Map<string, string>())
