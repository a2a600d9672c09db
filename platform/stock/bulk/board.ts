/*
 * Builds the board for editing many stock cards at once: active cards sorted by name and grouped
 * by category, with the suppliers, places and ingredients to choose from. Two tests, whether a
 * card is unused and whether its ingredient can spare it, decide both the link kind and the
 * removable flag. The bulk hide request runs the same two tests, so what the board calls removable
 * and what gets hidden follow one rule.
 */
import { byName } from '../../../src/core/i18n/nameOrder.ts'
import type {
  StockBulkBoard,
  StockBulkGroup,
  StockBulkItem,
} from '../../../src/stock/bulk/records.ts'
import { ingredientsOf } from '../../recipes/ingredients.ts'
import type { Venue } from '../../server/world.ts'
import { channelsOf } from '../../venue/channels.ts'
import { activeCards } from '../cards.ts'
import { isPending } from '../cardLists.ts'
import { documentsOf } from '../documents/book.ts'
import { placesOf } from '../places.ts'
import type { StockCard } from '../records.ts'
import { stockCategories } from '../seed/sources.ts'
import { categorySuppliersOf, suppliersOf } from '../suppliers.ts'
import { consumables } from '../writeOffs.ts'

/** Nothing is left of it, and no paper names it. */
export function isUnused(venue: Venue, { id, quantity, batches }: StockCard): boolean {
  const isBought = documentsOf(venue).some(({ lines = [] }) =>
    lines.some(({ productId }) => productId === id),
  )
  // A quantity below zero, left by sales beyond the stock, is not zero, so such a card does not
  // count as unused.
  return quantity === 0 && !batches.length && !isBought
}

/** Its ingredient can do without it. */
export function isSpare(venue: Venue, { id, ingredientId }: StockCard): boolean {
  // Hidden cards don't count as a substitute. Two active cards on one ingredient are both spare
  // until one of them is hidden; then the other no longer is.
  const others = activeCards(venue).filter((one) => one.id !== id)
  return !ingredientId || others.some((one) => one.ingredientId === ingredientId)
}

function linkKindOf(venue: Venue, card: StockCard): StockBulkItem['linkKind'] {
  // No dish needs them.
  if (consumables.includes(card.categorySlug ?? '')) return null
  // Unlinked cards leave here, so below isSpare can only be true through another active card on
  // the same ingredient.
  if (!card.ingredientId) return 'unlinked'
  return isUnused(venue, card) && isSpare(venue, card) ? 'leftover' : 'linked'
}

function itemOf(venue: Venue, card: StockCard): StockBulkItem {
  const { lastGrossPrice, unitPrice } = card
  const ingredient = ingredientsOf(venue).get(card.ingredientId ?? '')
  // Missing values become null, 0 or false, so the client gets a full item. priceLegacy marks a
  // card that has a net price but a null gross one. removable is worked out for consumables and
  // unlinked cards as well, whatever linkKind says.
  return {
    id: card.id,
    name: card.name,
    unit: card.unit,
    quantity: card.quantity,
    minQuantity: card.minQuantity,
    parQuantity: card.parQuantity,
    packSize: card.packSize,
    packLabel: card.packLabel,
    supplierId: card.supplierId,
    warehouseId: card.warehouseId,
    ingredientId: card.ingredientId,
    ingredientName: ingredient?.name ?? null,
    ingredientUnit: ingredient?.unit ?? null,
    ingredientMinQuantity: ingredient?.minQuantity ?? 0,
    ingredientPerUnit: card.ingredientPerUnit,
    conversionPending: isPending(card),
    unitPrice: unitPrice ?? null,
    grossPrice: lastGrossPrice ?? null,
    priceLegacy: lastGrossPrice === null && unitPrice !== null,
    unitPriceEstimated: !!card.unitPriceEstimated,
    linkKind: linkKindOf(venue, card),
    ingredientDecided: !!card.ingredientDecided,
    removable: isUnused(venue, card) && isSpare(venue, card),
  }
}

export function stockBulkBoard(venue: Venue): StockBulkBoard {
  // activeCards returns a new array, so sorting it in place leaves the venue's own map in order.
  const cards = activeCards(venue).sort(byName)
  // The empty slug adds a last group for cards with no category or one that stockCategories
  // doesn't list; without it they would be missing from the board. Groups that end up with no
  // cards are dropped below.
  const groups = [...stockCategories, ''].map((slug): StockBulkGroup => {
    const isKnown = (category: string | null) => stockCategories.includes(category ?? '')
    const own = cards.filter(({ categorySlug }) =>
      slug ? categorySlug === slug : !isKnown(categorySlug),
    )
    const supplierId = categorySuppliersOf(venue).get(slug) ?? null
    return { slug, supplierId, items: own.map((card) => itemOf(venue, card)) }
  })
  return {
    dimensions: ['min', 'pack', 'supplier', 'place', 'link', 'weight', 'price'],
    categories: groups.filter(({ items }) => items.length),
    suppliers: suppliersOf(venue).map(({ id, name, isSelfPurchase }) => {
      return { id, name, isSelfPurchase }
    }),
    warehouses: placesOf(venue).map(({ id, name }) => ({ id, name })),
    ingredients: [...ingredientsOf(venue).values()]
      .sort(byName)
      .map(({ id, name, unit }) => ({ id, name, unit })),
    aiPriceAllowed: !channelsOf(venue).onboardingDone,
  }
}
