/*
 * Keeps what dishes are packed in and works out what a guest pays for it. Categories hold a list
 * of products with quantities, and a dish may hold its own, which then replaces the category's.
 * The endpoints read and write both kinds, while the prices come from the packaging price list and
 * count only when the venue charges for packaging.
 */
import type {
  CategoryPackaging,
  ItemPackaging,
  PackagingLink,
  PackagingOption,
} from '../../src/menu/editor/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf, textOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { activeCards, cardsOf } from '../stock/cards.ts'
import { owners } from '../venue/rights.ts'
import { settingsOf } from '../venue/settings.ts'
import { menuChanged } from './menuChanges.ts'
import { guestPrice } from './packagingPrices.ts'
import { allItems, changeCategory, changeItem, findItem, menuOf, type Dish } from './menu.ts'

/** What a dish is packed in: its own list goes before its category's. */
export function packagingOf({ category, item }: Dish): PackagingLink[] {
  // Only a missing list falls back to the category's. An empty one counts as the dish's own, which
  // means it is packed in nothing.
  return item.packaging ?? category.packaging
}

/** What guests pay for the box of one dish: the dearest of its packaging, the rest is for nothing. */
export function packagingPrice(venue: Venue, dish: Dish): number {
  if (!settingsOf(venue).packagingCharge) return 0
  // Boxes at 1.50 and 0.80 make 1.50, whatever their quantities. The leading 0 is the answer for
  // an empty list, where Math.max alone would give -Infinity.
  return Math.max(0, ...packagingOf(dish).map(({ productId }) => guestPrice(venue, productId)))
}

/** A product of which none is packed isn't kept. */
function linksIn(value: unknown): PackagingLink[] {
  // A body without a list is refused, so that it isn't taken for an empty one, which would clear
  // the packaging.
  if (!Array.isArray(value)) throw new Refusal(400, 'BAD_REQUEST')
  const links = value as Partial<PackagingLink>[]
  return links
    .map(({ productId, qty }) => ({ productId: textOf(productId), qty: numberOf(qty, 0) }))
    .filter(({ qty }) => qty > 0)
}

interface PackagingBody {
  own?: unknown
  items?: unknown
}

export const packagingEndpoints: Endpoint[] = [
  staff('GET', '/products/packaging-options', ({ venue }): PackagingOption[] => {
    const bag = settingsOf(venue).packagingBagProductId
    return activeCards(venue)
      .filter(({ categorySlug }) => categorySlug === 'packaging')
      .map(({ id, name, unit }) => ({ id, name, unit, bag: id === bag }))
  }),

  staff('GET', '/menu/packaging', ({ venue }): CategoryPackaging => {
    const packed = menuOf(venue).filter(({ packaging }) => packaging.length)
    const lists = packed.map(({ id, packaging }) => {
      const links = packaging.map((link) => {
        // A link whose stock card is gone stays in the list with an empty name.
        return { ...link, name: cardsOf(venue).get(link.productId)?.name ?? '' }
      })
      return [id, links] as const
    })
    return Object.fromEntries(lists)
  }),

  staff('GET', '/menu/packaging/items', ({ venue }): ItemPackaging => {
    const lists = allItems(venue).map(({ id, packaging }) => [id, packaging] as const)
    // Drops the dishes that follow their category. An own list without entries is still an array
    // and stays in.
    return Object.fromEntries(lists.filter((list): list is [string, PackagingLink[]] => !!list[1]))
  }),

  owners<PackagingBody>('PUT', '/menu/categories/:id/packaging', (call) => {
    // The links are read before anything is stored, so a bad body leaves the category as it was.
    changeCategory(call.venue, call.params.id, { packaging: linksIn(call.body.items) })
    menuChanged(call)
  }),

  owners<PackagingBody>('PUT', '/menu/items/:id/packaging', (call) => {
    const { own, items } = call.body
    const { id } = findItem(call.venue, call.params.id)
    // Anything but a plain true gives the dish back to its category's packaging, and the sent
    // items aren't even read.
    changeItem(call.venue, id, { packaging: own === true ? linksIn(items) : null })
    menuChanged(call)
  }),
]
