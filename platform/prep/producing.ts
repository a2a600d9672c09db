import { round3 } from '../../src/core/money.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import {
  changeIngredient,
  findIngredient,
  ingredientStock,
  ingredientsOf,
} from '../recipes/ingredients.ts'
import { batchRecipesOf, portionOf } from '../recipes/recipes.ts'
import type { Venue } from '../server/world.ts'
import { putBack, recipeGoods, useInstead, type Good, type Goods } from '../stock/goods.ts'
import { notePot } from './potBook.ts'
import type { PlannedWork } from './tasks.ts'

type Work = Pick<PlannedWork, 'ingredientId' | 'menuItemId' | 'unit'>

/** Plans may say kilograms; recipes and stock count in grams. */
function baseQuantity(quantity: number, unit: string | undefined): number {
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

/** What the stock was told of some work. */
export interface Booked {
  booked: number
  /** What the store gave for it, which may be less than the recipe says. Without it: all of that. */
  used?: Goods
}

/**
 * Puts what was made where it is kept, and takes what went into it, in place of what was booked
 * before. Only what the store really gave goes back there.
 */
export function bookMade(
  venue: Venue,
  work: Work,
  quantity: number,
  { booked, used = recipeGoods(rawFor(venue, work, booked)) }: Booked = { booked: 0 },
): Booked {
  const change = quantity - booked
  const { ingredientId, menuItemId, unit } = work
  if (menuItemId) {
    putBack(venue, new Map<Good, number>([[`pot/${menuItemId}`, change]]))
    notePot(venue, { menuItemId, produced: change })
  } else if (ingredientId) {
    const { made } = findIngredient(venue, ingredientId)
    changeIngredient(venue, ingredientId, { made: round3(made + baseQuantity(change, unit)) })
  }
  return {
    booked: quantity,
    used: useInstead(venue, used, recipeGoods(rawFor(venue, work, quantity))),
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
