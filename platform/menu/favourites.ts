import { staff, type Endpoint } from '../server/endpoint.ts'
import { idOf } from '../seed/idOf.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { isOnCard } from './menu.ts'

/** What guests order most, the very first first. */
const favourites = [
  'Żurek na zakwasie',
  'Pierogi ruskie',
  'Kotlet schabowy',
  'Piwo jasne z beczki',
  'Rosół z kury',
  'Margherita',
  'Lemoniada cytrynowa',
  'Kaczka z jabłkami',
  'Szarlotka na ciepło',
  'Cappuccino',
]

/** How often each dish was ordered lately. */
const soldOf = stateOf((_venue: Venue) => {
  const counts = favourites.toReversed().map((name, index) => [idOf(name), index + 1] as const)
  return new Map(counts)
})

export function countSold(venue: Venue, menuItemId: string, qty: number) {
  const sold = soldOf(venue)
  sold.set(menuItemId, Math.max(0, (sold.get(menuItemId) ?? 0) + qty))
}

export const favouriteEndpoints: Endpoint[] = [
  staff('GET', '/menu/frequent', ({ venue }) =>
    [...soldOf(venue)]
      .filter(([id, count]) => count > 0 && isOnCard(venue, id))
      .sort(([, a], [, b]) => b - a)
      .map(([id]) => id),
  ),
]
