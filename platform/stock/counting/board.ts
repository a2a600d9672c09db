/*
 * Lays out the store for a stocktake, grouped by place or by category. Ingredients come with the
 * active cards that feed them, followed by cards without an ingredient; countingBoard sorts these
 * nodes into groups. From the groups, countableIn makes flat lines to count and withoutBook makes
 * a copy that hides the expected quantities.
 */
import type {
  CountedKind,
  SheetGrouping,
  StocktakeBoardGroup,
  StocktakeBoardNode,
} from '../../../src/stock/counting/records.ts'
import type { BaseUnit } from '../../../src/recipes/records.ts'
import type { PackageUnit } from '../../../src/stock/units.ts'
import { ingredientsOf, ingredientStock } from '../../recipes/ingredients.ts'
import { without } from '../../server/without.ts'
import type { Venue } from '../../server/world.ts'
import { activeCards } from '../cards.ts'
import { placesOf } from '../places.ts'
import type { StockCard } from '../records.ts'

/** A good in the store: its unit, what the books say of it and what it is worth. */
export interface Counted {
  kind: CountedKind
  /**
   * The id of a card or of an ingredient, depending on kind, so the two must be read together.
   */
  refId: string
  name: string
  unit: PackageUnit | BaseUnit
  /**
   * In this line's own unit. It may be below zero, as a card sold beyond its stock is.
   */
  theoretical: number
}

function cardNode(card: StockCard): StocktakeBoardNode {
  const { id, name, unit, quantity } = card
  // The empty products list makes countableIn count the card itself.
  return { kind: 'product', id, name, unit, theoretical: quantity, countable: true, products: [] }
}

/** Ingredients with the cards that feed them, then the goods that no recipe takes. */
function nodesOf(venue: Venue) {
  const cards = activeCards(venue)
  const stock = ingredientStock(venue)
  const ingredients = [...ingredientsOf(venue).values()].map((ingredient) => {
    const { id, name, unit, isSemiFinished, categorySlug } = ingredient
    const own = cards.filter(({ ingredientId }) => ingredientId === id)
    // An ingredient is counted directly only when no active card feeds it. Otherwise its cards are
    // counted, each in its own unit, and counting the ingredient as well would take the same goods
    // twice.
    const node: StocktakeBoardNode = {
      kind: 'ingredient',
      id,
      name,
      unit,
      theoretical: stock.get(id) ?? 0,
      countable: own.length === 0,
      isSemiFinished,
      products: own.map((card) => ({
        id: card.id,
        name: card.name,
        unit: card.unit,
        theoretical: card.quantity,
        ingredientPerUnit: card.ingredientPerUnit,
      })),
    }
    // An ingredient has one spot on the board: its first card decides the place, even if others
    // are kept elsewhere. Without cards it has no place.
    return { node, categorySlug, warehouseId: own[0]?.warehouseId ?? null }
  })
  const others = cards
    .filter(({ ingredientId }) => !ingredientId)
    .map((card) => ({
      node: cardNode(card),
      categorySlug: card.categorySlug,
      warehouseId: card.warehouseId,
    }))
  return [...ingredients, ...others]
}

export function countingBoard(venue: Venue, groupBy: SheetGrouping): StocktakeBoardGroup[] {
  const places = placesOf(venue)
  const groups = new Map<string, StocktakeBoardGroup>()
  for (const { node, categorySlug, warehouseId } of nodesOf(venue)) {
    const place = places.find(({ id }) => id === warehouseId)
    // Nodes whose place is missing or not found share the empty key, as do those without a
    // category.
    const key = groupBy === 'location' ? (place?.id ?? '') : (categorySlug ?? '')
    // Places show their own name, the other heads a translation key: "fish-seafood" becomes
    // CAT_FISH_SEAFOOD, and no category becomes CAT_OTHER.
    const head =
      groupBy === 'location'
        ? place
          ? { label: place.name }
          : { labelKey: 'PROD_NO_LOCATION' }
        : { labelKey: `CAT_${(categorySlug ?? 'other').toUpperCase().replaceAll('-', '_')}` }
    const group = groups.get(key) ?? { key, ...head, nodes: [] }
    // Setting an existing key keeps its position in the map, so groups stay in the order in which
    // their first node came up.
    groups.set(key, { ...group, nodes: [...group.nodes, node] })
  }
  return [...groups.values()]
}

/** Every line that can be counted, in the order of the board. */
export function countableIn(groups: readonly StocktakeBoardGroup[]) {
  // A node with products gives one line for each of them, any other node one line for itself. On a
  // board from withoutBook the expected quantities are gone and would be read as 0, so lines that
  // need them must come from the full board.
  return groups.map(({ label, labelKey, nodes }) => ({
    label,
    labelKey,
    lines: nodes.flatMap(({ kind, id, name, unit, theoretical = 0, products }): Counted[] =>
      products.length
        ? products.map((product) => ({
            kind: 'product',
            refId: product.id,
            name: product.name,
            unit: product.unit,
            theoretical: product.theoretical ?? 0,
          }))
        : [{ kind, refId: id, name, unit, theoretical }],
    ),
  }))
}

/** The same board for eyes that are not to be led by the books. */
export function withoutBook(groups: readonly StocktakeBoardGroup[]): StocktakeBoardGroup[] {
  // Both levels are stripped, since a product's quantity would give away the ingredient's. The
  // groups passed in stay unchanged.
  return groups.map((group) => ({
    ...group,
    nodes: group.nodes.map((node) => ({
      ...without(node, 'theoretical'),
      products: node.products.map((product) => without(product, 'theoretical')),
    })),
  }))
}
