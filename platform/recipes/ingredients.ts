import { round3 } from '../../src/core/money.ts'
import type { Ingredient } from '../../src/recipes/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { activeCards, bringIn, takeOut } from '../stock/cards.ts'
import type { StockCard } from '../stock/records.ts'
import { seedIngredients } from './seed/ingredients.ts'

/** Replaced, never changed: worlds share those that nobody has touched. */
export interface StoredIngredient extends Omit<Ingredient, 'stockQuantity'> {
  /** Of a semi-finished product, which has no stock card. */
  made: number
  /** Somebody has looked whether it has any allergens. */
  allergensChecked: boolean
  /** A small picture; empty without one. */
  thumbUrl: string
}

export const ingredientsOf = stateOf((venue: Venue) => {
  const ingredients = venue.isNew ? [] : seedIngredients()
  return new Map(ingredients.map((ingredient) => [ingredient.id, ingredient]))
})

export function findIngredient(venue: Venue, id: unknown): StoredIngredient {
  const ingredient = ingredientsOf(venue).get(String(id))
  if (!ingredient) throw new Refusal(404, 'NOT_FOUND')
  return ingredient
}

export function changeIngredient(
  venue: Venue,
  id: string,
  change: Partial<StoredIngredient>,
): StoredIngredient {
  const ingredient = { ...findIngredient(venue, id), ...change, id }
  ingredientsOf(venue).set(id, ingredient)
  return ingredient
}

/** What a card holds of its ingredient, in the ingredient's unit. */
export function contentOf({ quantity, ingredientPerUnit }: StockCard): number {
  return quantity * (ingredientPerUnit ?? 0)
}

/** How much there is of each ingredient that the store keeps or the kitchen makes, in its own unit. */
export function ingredientStock(venue: Venue): Map<string, number> {
  const stock = new Map<string, number>()
  for (const { id, isSemiFinished, made } of ingredientsOf(venue).values()) {
    if (isSemiFinished) stock.set(id, made)
  }
  for (const card of activeCards(venue)) {
    const { ingredientId } = card
    if (ingredientId) stock.set(ingredientId, (stock.get(ingredientId) ?? 0) + contentOf(card))
  }
  return stock
}

/**
 * Takes so much of an ingredient off the cards that feed it; what is oversold, off the last. Says
 * how much it was: only a sale takes more than there is.
 */
export function takeIngredient(venue: Venue, id: string, amount: number, isSale = false): number {
  const ingredient = ingredientsOf(venue).get(id)
  if (!ingredient) return 0
  if (ingredient.isSemiFinished) {
    const taken = isSale ? amount : Math.min(amount, Math.max(0, ingredient.made))
    changeIngredient(venue, id, { made: round3(ingredient.made - taken) })
    return taken
  }
  const feeding = activeCards(venue).filter((card) => {
    return card.ingredientId === id && card.ingredientPerUnit
  })
  const full = feeding.filter((card) => contentOf(card) > 0)
  const cards = full.length ? full : feeding.slice(-1)
  let open = amount
  for (const card of cards) {
    const perUnit = card.ingredientPerUnit ?? 1
    const isOversold = isSale && card === cards.at(-1)
    const taken = isOversold ? open : Math.min(open, Math.max(0, contentOf(card)))
    if (taken > 0) takeOut(venue, card.id, taken / perUnit, isSale)
    open -= taken
  }
  return amount - open
}

/** Puts back what was taken for something that wasn't made after all. */
export function returnIngredient(venue: Venue, id: string, amount: number) {
  const ingredient = ingredientsOf(venue).get(id)
  if (!ingredient) return
  if (ingredient.isSemiFinished) {
    changeIngredient(venue, id, { made: round3(ingredient.made + amount) })
    return
  }
  const card = activeCards(venue).find((one) => one.ingredientId === id && one.ingredientPerUnit)
  if (!card?.ingredientPerUnit) return
  bringIn(venue, card.id, amount / card.ingredientPerUnit, { sourceKind: 'internal' })
}
