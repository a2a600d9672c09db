import { round3 } from '../../src/core/money.ts'
import type { ShortageLine } from '../../src/buffet/day/records.ts'
import { findItem, isOnCard } from '../menu/menu.ts'
import { ingredientsOf, ingredientStock } from '../recipes/ingredients.ts'
import type { Venue } from '../server/world.ts'
import { recipeGoods, type Good, type Goods } from '../stock/goods.ts'
import { rawForDish } from './recipes.ts'
import type { StoredDish } from './store.ts'

/** Whether it comes out of a pot that was cooked ahead for the restaurant, too. */
export function isFromPot({ menuItemRefId }: StoredDish, venue: Venue): boolean {
  return (
    menuItemRefId !== null &&
    isOnCard(venue, menuItemRefId) &&
    findItem(venue, menuItemRefId).prepMode === 'batch'
  )
}

/** What so much of a dish takes out of the pots and the store. */
export function goodsOfDish(venue: Venue, dish: StoredDish, quantity: number): Goods {
  const { menuItemRefId, productId } = dish
  if (isFromPot(dish, venue)) return new Map<Good, number>([[`pot/${menuItemRefId}`, quantity]])
  if (productId) return new Map<Good, number>([[`card/${productId}`, quantity]])
  return recipeGoods(rawForDish(venue, dish, quantity))
}

/** What the store lacks for so much of a dish. */
export function shortageFor(venue: Venue, dish: StoredDish, quantity: number): ShortageLine[] {
  const stock = ingredientStock(venue)
  return rawForDish(venue, dish, quantity).flatMap(({ ingredientId, quantity: needed }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    const missing = round3(needed - (stock.get(ingredientId) ?? 0))
    if (!ingredient || missing <= 0) return []
    const { name, unit } = ingredient
    return { ingredientId, name, missing, unit }
  })
}
