/*
 * Decides what guests pay for a piece of packaging and lists these prices for the owner. A price
 * the owner has set goes before the cost on the stock card. The list covers what the categories
 * are packed in and the bag, and each change answers with the whole list anew.
 */
import type { PackagingPriceList } from '../../src/takeout/records.ts'
import { roundMoney } from '../../src/core/money.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { cardsOf } from '../stock/cards.ts'
import { channelsOf } from '../venue/channels.ts'
import { owners } from '../venue/rights.ts'
import { settingsOf } from '../venue/settings.ts'
import { menuOf } from './menu.ts'

/** What the owner has set; null for packaging that guests get for nothing. */
const ownPricesOf = stateOf((_venue: Venue) => new Map<string, number | null>())

/** What a guest pays for a piece of packaging: what it cost, until the owner says otherwise. */
export function guestPrice(venue: Venue, cardId: string | null | undefined): number {
  const own = ownPricesOf(venue).get(cardId ?? '')
  // Compared with undefined because null is an answer, too: the owner gives it for nothing, and
  // the card's cost must not come back in.
  if (own !== undefined) return own ?? 0
  const card = cardsOf(venue).get(cardId ?? '')
  return card?.lastGrossPrice ?? card?.unitPrice ?? 0
}

/**
 * A price of 0 goes out as null, so free packaging looks the same whether the owner chose it or
 * the card has no cost.
 */
function priceList(venue: Venue): PackagingPriceList {
  const bag = settingsOf(venue).packagingBagProductId
  const used = menuOf(venue).flatMap(({ packaging }) => packaging.map(({ productId }) => productId))
  // The set lists a product once even if several categories use it, and adds the bag also when
  // none does.
  const products = new Set([...used, ...(bag ? [bag] : [])])
  return {
    items: [...products].map((productId) => ({
      productId,
      name: cardsOf(venue).get(productId)?.name ?? '',
      guestPrice: guestPrice(venue, productId) || null,
      bag: productId === bag,
      categories: menuOf(venue).flatMap(({ name, packaging }) =>
        packaging.filter((link) => link.productId === productId).map(({ qty }) => ({ name, qty })),
      ),
    })),
    blocked: channelsOf(venue).fiscalMode === 'plu' ? 'plu' : null,
  }
}

export const packagingPriceEndpoints: Endpoint[] = [
  staff('GET', '/menu/packaging/prices', ({ venue }) => priceList(venue)),

  owners<{ guestPrice?: unknown }>(
    'PATCH',
    '/menu/packaging/prices/:id',
    ({ body, venue, params }) => {
      const price = Number(body.guestPrice)
      // Text that isn't a number becomes NaN, which isn't above 0, so it is stored as free, just
      // like 0, a negative amount or a missing price.
      ownPricesOf(venue).set(params.id ?? '', price > 0 ? roundMoney(price) : null)
      return priceList(venue)
    },
  ),
]
