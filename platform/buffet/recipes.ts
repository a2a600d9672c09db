import { round3, roundMoney } from '../../src/core/money.ts'
import type { BuffetRecipeLine, RecipeCoverage } from '../../src/buffet/menu/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { linesCost } from '../recipes/cost.ts'
import { ingredientsOf, ingredientStock } from '../recipes/ingredients.ts'
import { portionOf } from '../recipes/recipes.ts'
import type { Venue } from '../server/world.ts'
import { activeCards, cardsOf } from '../stock/cards.ts'
import type { StoredDish } from './store.ts'

/** What one portion takes out of the store; dishes of the card have the recipe of the card. */
export function portionLines(venue: Venue, dish: StoredDish): RecipeLineInput[] {
  return dish.menuItemRefId ? portionOf(venue, dish.menuItemRefId) : dish.recipe
}

/** The portions in a quantity, which is in the dish's own unit. */
export function portionsIn({ portionPerCover }: StoredDish, quantity: number): number {
  return portionPerCover ? quantity / portionPerCover : quantity
}

/** What so much of the dish takes. */
export function rawForDish(venue: Venue, dish: StoredDish, quantity: number): RecipeLineInput[] {
  const portions = portionsIn(dish, quantity)
  return portionLines(venue, dish).map(({ ingredientId, quantity: each }) => {
    return { ingredientId, quantity: round3(each * portions) }
  })
}

export function portionCost(venue: Venue, dish: StoredDish): number {
  if (!dish.productId) return linesCost(venue, portionLines(venue, dish))
  return (cardsOf(venue).get(dish.productId)?.unitPrice ?? 0) * (dish.portionPerCover ?? 1)
}

/** What so much of a dish is worth, whether it was planned, cooked or thrown away. */
export function quantityCost(venue: Venue, dish: StoredDish, quantity: number): number {
  return roundMoney(roundMoney(portionCost(venue, dish)) * portionsIn(dish, quantity))
}

export function hasRecipe(venue: Venue, dish: StoredDish): boolean {
  return dish.productId !== null || portionLines(venue, dish).length > 0
}

export function recipeLines(venue: Venue, dish: StoredDish): BuffetRecipeLine[] {
  const stock = ingredientStock(venue)
  return portionLines(venue, dish).flatMap(({ ingredientId, quantity }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    if (!ingredient) return []
    const { name, unit, isSemiFinished } = ingredient
    const there = isSemiFinished ? { stock: stock.get(ingredientId) ?? 0 } : {}
    return { ingredientId, name, unit, quantity, isSemi: isSemiFinished, ...there }
  })
}

/** How far the dishes of a service can be bought and made by their recipes. */
export function coverageOf(venue: Venue, dishes: readonly StoredDish[]): RecipeCoverage {
  const stocked = new Set(activeCards(venue).map(({ ingredientId }) => ingredientId))
  const used = new Set(
    dishes.flatMap((dish) => portionLines(venue, dish).map(({ ingredientId }) => ingredientId)),
  )
  const bought = [...used].filter((id) => !ingredientsOf(venue).get(id)?.isSemiFinished)
  return {
    total: dishes.length,
    with: dishes.filter((dish) => hasRecipe(venue, dish)).length,
    incomplete: dishes.filter(({ skippedLines }) => skippedLines.length > 0).length,
    noCard: bought.filter((id) => !stocked.has(id)).length,
  }
}
