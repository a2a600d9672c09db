import type { BuffetDayItem } from '../../src/buffet/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { seedBuffet } from './seed.ts'

export const buffetOf = stateOf((venue: Venue) => seedBuffet(venue))

export function buffetItems(venue: Venue): BuffetDayItem[] {
  return buffetOf(venue).services.flatMap(({ items }) => items)
}

export function findBuffetItem(venue: Venue, id: unknown): BuffetDayItem {
  const item = buffetItems(venue).find((one) => one.id === id)
  if (!item) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
  return item
}
