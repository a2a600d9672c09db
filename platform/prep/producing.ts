import { round3 } from '../../src/core/money.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import {
  changeIngredient,
  findIngredient,
  ingredientStock,
  ingredientsOf,
  returnIngredient,
  takeIngredient,
} from '../recipes/ingredients.ts'
import { batchRecipesOf, portionOf } from '../recipes/recipes.ts'
import type { Venue } from '../server/world.ts'
import { potsOf } from '../stock/goods.ts'
import type { PlannedWork } from './tasks.ts'

type Work = Pick<PlannedWork, 'ingredientId' | 'menuItemId' | 'unit'>

/** Plans may say kilograms; recipes and stock count in grams. */
export function baseQuantity(quantity: number, unit: string | undefined): number {
  return unit === 'kg' || unit === 'l' ? quantity * 1000 : quantity
}

/** What so much of it takes out of the store; nothing is known of work that is only a name. */
export function rawFor(
  venue: Venue,
  { ingredientId, menuItemId, unit }: Work,
  quantity: number,
): RecipeLineInput[] {
  if (menuItemId) return times(portionOf(venue, menuItemId), quantity)
  if (!ingredientId) return []
  const { batchYield } = findIngredient(venue, ingredientId)
  const { lines = [] } = batchRecipesOf(venue).get(ingredientId) ?? {}
  return times(lines, batchYield ? baseQuantity(quantity, unit) / batchYield : 0)
}

function times(lines: readonly RecipeLineInput[], factor: number): RecipeLineInput[] {
  return lines.map(({ ingredientId, quantity }) => {
    return { ingredientId, quantity: round3(quantity * factor) }
  })
}

/** Puts what was made where it is kept, and takes what went into it; below 0 it is undone. */
export function bookMade(venue: Venue, work: Work, quantity: number) {
  if (!quantity) return
  const { ingredientId, menuItemId, unit } = work
  for (const raw of rawFor(venue, work, Math.abs(quantity))) {
    if (quantity > 0) takeIngredient(venue, raw.ingredientId, raw.quantity)
    else returnIngredient(venue, raw.ingredientId, raw.quantity)
  }
  if (menuItemId) {
    const pots = potsOf(venue)
    pots.set(menuItemId, Math.max(0, round3((pots.get(menuItemId) ?? 0) + quantity)))
  } else if (ingredientId) {
    const { made } = findIngredient(venue, ingredientId)
    const change = baseQuantity(quantity, unit)
    changeIngredient(venue, ingredientId, { made: Math.max(0, round3(made + change)) })
  }
}

/** What the store lacks for it. */
export function shortfallFor(venue: Venue, work: Work, quantity: number) {
  const stock = ingredientStock(venue)
  return rawFor(venue, work, quantity).flatMap((raw) => {
    const ingredient = ingredientsOf(venue).get(raw.ingredientId)
    const missing = round3(raw.quantity - (stock.get(raw.ingredientId) ?? 0))
    return ingredient && missing > 0
      ? { name: ingredient.name, missing, unit: ingredient.unit }
      : []
  })
}
