/*
 * Keeps the list of places where a venue stores goods, and shows which cards lie in each. A card
 * points to its place by id, and null means that it has none. Whoever changes the places must
 * therefore keep the cards in step.
 */
import { byName } from '../../src/core/i18n/nameOrder.ts'
import type { StockProduct } from '../../src/stock/records.ts'
import type { Warehouse, WarehouseContents } from '../../src/stock/places/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textOf, textsOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { stockKeepers } from '../venue/rights.ts'
import { activeCards, cardsOf, changeCard, findCard } from './cards.ts'
import { places } from './seed/sources.ts'

/** Where goods are kept. Replaced, never changed. */
export const placesOf = stateOf((venue: Venue): Warehouse[] => (venue.isNew ? [] : [...places]))

export function findPlace(venue: Venue, id: unknown): Warehouse {
  const place = placesOf(venue).find((one) => one.id === id)
  if (!place) throw new Refusal(404, 'NOT_FOUND')
  return place
}

type StoredCard = Pick<StockProduct, 'id' | 'name' | 'quantity' | 'unit'>

/**
 * A card is listed only if its warehouseId equals the id of an existing place or is null. With any
 * other value it would appear nowhere.
 */
function contents(venue: Venue): WarehouseContents {
  const cards = activeCards(venue).sort(byName)
  const kept = (placeId: string | null): StoredCard[] =>
    cards
      .filter(({ warehouseId }) => warehouseId === placeId)
      .map(({ id, name, quantity, unit }) => ({ id, name, quantity, unit }))
  return {
    locations: placesOf(venue).map((place) => ({ ...place, products: kept(place.id) })),
    noLocation: kept(null),
  }
}

export const placeEndpoints: Endpoint[] = [
  staff('GET', '/warehouses', ({ venue }) => placesOf(venue)),
  staff('GET', '/warehouses/contents', ({ venue }) => contents(venue)),

  stockKeepers<Partial<Warehouse>>('POST', '/warehouses', ({ body, venue }) => {
    const { name, kind = 'other', categorySlugs = [] } = body
    const place = { id: newId(), name: textOf(name), kind, categorySlugs: textsOf(categorySlugs) }
    placesOf(venue).push(place)
    return place
  }),

  // Whoever carries the goods there says so, whatever their role.
  staff<{ productId?: unknown; warehouseId?: unknown }>('PATCH', '/warehouses/move', (call) => {
    const { productId, warehouseId } = call.body
    const { id } = findCard(call.venue, productId)
    // Only an explicit null takes the goods out of their place. A missing id goes to findPlace()
    // and is refused.
    const place = warehouseId === null ? null : findPlace(call.venue, warehouseId).id
    changeCard(call.venue, id, { warehouseId: place })
  }),

  stockKeepers<Partial<Warehouse>>('PATCH', '/warehouses/:id', ({ venue, params, body }) => {
    // In this handler the name means the venue's own list, not the imported seed.
    const places = placesOf(venue)
    const place = findPlace(venue, params.id)
    const { name, kind, categorySlugs } = body
    // A new object is put in, because the seeded ones are shared by the venues: only the array was
    // copied. Spreading false or undefined adds nothing, so absent fields stay. An empty list of
    // slugs is truthy and does clear them.
    places[places.indexOf(place)] = {
      ...place,
      ...(name !== undefined && { name: textOf(name) }),
      ...(kind && { kind }),
      ...(categorySlugs && { categorySlugs: textsOf(categorySlugs) }),
    }
  }),

  stockKeepers('DELETE', '/warehouses/:id', (call) => {
    const { venue } = call
    const place = findPlace(venue, call.params.id)
    placesOf(venue).splice(placesOf(venue).indexOf(place), 1)
    // Cards of the removed place are set to null, or contents() would lose them.
    for (const { id, warehouseId } of cardsOf(venue).values()) {
      if (warehouseId === place.id) changeCard(venue, id, { warehouseId: null })
    }
  }),
]
