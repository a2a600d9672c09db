/*
 * Serves the read-only lists of stock cards: active or hidden cards, those below their minimum,
 * those waiting for a unit's content, and those whose quantity and batches disagree. Other code
 * shares its three helpers: shownCard turns a stored card into what clients see, isPending tells
 * whether a content is missing, and batchSum adds up the batches. Nothing here changes a card.
 */
import { byName } from '../../src/core/i18n/nameOrder.ts'
import { round3 } from '../../src/core/money.ts'
import type {
  LowStockReply,
  PendingProduct,
  ProductMeta,
  StockDrift,
  StockProduct,
} from '../../src/stock/records.ts'
import { packageUnits } from '../../src/stock/units.ts'
import { findIngredient, ingredientsOf, ingredientStock } from '../recipes/ingredients.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { without } from '../server/without.ts'
import type { Venue } from '../server/world.ts'
import { activeCards, cardsOf, findCard } from './cards.ts'
import { placesOf } from './places.ts'
import type { StockCard } from './records.ts'
import { stockCategories } from './seed/sources.ts'
import { suppliersOf } from './suppliers.ts'

export function shownCard(venue: Venue, card: StockCard): StockProduct {
  const place = placesOf(venue).find(({ id }) => id === card.warehouseId)
  const supplier = suppliersOf(venue).find(({ id }) => id === card.supplierId)
  const ingredient = ingredientsOf(venue).get(card.ingredientId ?? '')
  // Batches and the internal marks are taken off before the card goes out. Names come from lookups
  // by id, and an id that is null or no longer found gives a null name.
  return {
    ...without(card, 'batches', 'crumbs', 'edited', 'unitPriceEstimated', 'ingredientDecided'),
    warehouseName: place?.name ?? null,
    supplierName: supplier?.name ?? null,
    ingredientName: ingredient?.name ?? null,
    ingredientUnit: ingredient?.unit ?? null,
    conversionPending: isPending(card),
  }
}

/** It feeds an ingredient, but nobody has said how much one unit holds. */
export function isPending({ ingredientId, ingredientPerUnit }: StockCard): boolean {
  // A content of 0 counts as unsaid, just like null.
  return ingredientId !== null && !ingredientPerUnit
}

/** What is left of all that came in. */
export function batchSum({ batches }: StockCard): number {
  // Rounding matters for the drift list, which compares this sum exactly: 0.1 + 0.2 would
  // otherwise differ from 0.3 and be reported.
  return round3(batches.reduce((sum, { qty }) => sum + qty, 0))
}

function lowStock(venue: Venue): LowStockReply {
  // Cards and ingredients are checked apart, each against its own minimum, so a card and the
  // ingredient it feeds can both be listed. A minimum of 0 switches the check off, and stock equal
  // to the minimum is already low.
  const stock = ingredientStock(venue)
  return {
    products: activeCards(venue)
      .filter(({ quantity, minQuantity }) => minQuantity > 0 && quantity <= minQuantity)
      .map(({ id, name, quantity, minQuantity, parQuantity, unit }) => {
        // Fills up to the par quantity, or to the minimum where par is 0: with 2 left and a
        // minimum of 3, a par of 10 gives 8 and a par of 0 gives 1.
        const shortfall = round3((parQuantity || minQuantity) - quantity)
        return { id, name, quantity, minQuantity, unit, shortfall }
      }),
    ingredients: [...ingredientsOf(venue).values()].flatMap((ingredient) => {
      const { id, name, minQuantity, parQuantity, unit } = ingredient
      // An ingredient with no entry in the stock map counts as 0 and is listed if it has a
      // minimum.
      const stockQuantity = round3(stock.get(id) ?? 0)
      if (!minQuantity || stockQuantity > minQuantity) return []
      const shortfall = round3((parQuantity || minQuantity) - stockQuantity)
      return { id, name, stockQuantity, minQuantity, unit, shortfall }
    }),
  }
}

function pending(venue: Venue): PendingProduct[] {
  return activeCards(venue)
    .filter(isPending)
    .map(({ id, name, unit, ingredientId }) => {
      // The filter has let through only cards whose ingredientId is not null.
      const ingredient = findIngredient(venue, ingredientId)
      return { id, name, unit, ingredientName: ingredient.name, ingredientUnit: ingredient.unit }
    })
}

export const cardListEndpoints: Endpoint[] = [
  // The menu's editors and the cooks read the cards too.
  staff('GET', '/products', ({ venue, query }) => {
    // The comparison below turns on this flag: without the filter, cards with isActive true pass;
    // with "inactive", those with false do.
    const hidden = query.get('filter') === 'inactive'
    return [...cardsOf(venue).values()]
      .filter(({ isActive }) => isActive !== hidden)
      .sort(byName)
      .map((card) => shownCard(venue, card))
  }),

  staff('GET', '/products/meta', ({ venue }): ProductMeta => ({
    warehouses: placesOf(venue).map(({ id, name, categorySlugs }) => ({ id, name, categorySlugs })),
    domains: [],
    units: [...packageUnits],
    categories: stockCategories,
  })),

  staff('GET', '/products/pending', ({ venue }) => pending(venue)),
  staff('GET', '/products/pending/count', ({ venue }) => ({ count: pending(venue).length })),
  staff('GET', '/products/low-stock', ({ venue }) => lowStock(venue)),

  staff('GET', '/products/drift', ({ venue }): StockDrift[] =>
    [...cardsOf(venue).values()]
      .map((card) => ({ card, batches: batchSum(card) }))
      // What was sold beyond the stock is in no batch; the next delivery makes it good.
      .filter(({ card, batches }) => Math.max(0, card.quantity) !== batches)
      .map(({ card: { id, name, unit, quantity, isActive }, batches }) => {
        // Hidden cards are checked too, so isActive goes along. A card at -3 with no batches is
        // not listed, since it is compared as 0; one at 5 with batches of 4 is.
        return { id, name, unit, quantity, batches, isActive }
      }),
  ),

  staff('GET', '/products/:id/batches', ({ venue, params }) => ({
    open: findCard(venue, params.id).batches.filter(({ qty }) => qty > 0),
  })),
]
