import { stateOf, type Venue } from '../server/world.ts'

/** Who is behind the first names on the receipts that the evening begins with. */
export const cashiersOf = stateOf((_venue: Venue) => new Map<string, string>())

/** This person, or whoever serves guests in a venue where they don't work. */
export function cashierLike(venue: Venue, firstName: string): string {
  const [first = firstName] = cashiersOf(venue).keys()
  return cashiersOf(venue).has(firstName) ? firstName : first
}
