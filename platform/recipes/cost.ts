/*
 * Works out net costs by two functions that call each other: a semi-finished product costs what
 * its recipe lines cost, and each line costs its ingredient times the quantity. The recursion ends
 * at bought ingredients, so it relies on no batch containing itself.
 */
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import type { Venue } from '../server/world.ts'
import { activeCards } from '../stock/cards.ts'
import { findIngredient } from './ingredients.ts'
import { batchRecipesOf } from './recipes.ts'

/** What one unit of an ingredient costs, net: by its first card with a price, or by its recipe. */
export function ingredientCost(venue: Venue, id: string): number {
  const { isSemiFinished, batchYield } = findIngredient(venue, id)
  if (isSemiFinished) {
    // Lines worth 6 in a batch that yields 2000 g make 0.003 per gram. Without a yield the cost is
    // 0.
    const batch = linesCost(venue, batchRecipesOf(venue).get(id)?.lines ?? [])
    return batchYield ? batch / batchYield : 0
  }
  // Cards lacking a price or a content are passed over. A card at 12 that holds 1000 g gives 0.012
  // per gram; with no such card the cost is 0, which can't be told from free.
  const card = activeCards(venue).find(
    ({ ingredientId, ingredientPerUnit, unitPrice }) =>
      ingredientId === id && ingredientPerUnit && unitPrice,
  )
  return card?.unitPrice && card.ingredientPerUnit ? card.unitPrice / card.ingredientPerUnit : 0
}

export function linesCost(venue: Venue, lines: readonly RecipeLineInput[]): number {
  return lines.reduce(
    (sum, { ingredientId, quantity }) => sum + ingredientCost(venue, ingredientId) * quantity,
    0,
  )
}
