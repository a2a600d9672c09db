import { round3 } from '../../src/core/money.ts'
import type { ShortageLine } from '../../src/buffet/dayRecords.ts'
import { findItem, isOnCard } from '../menu/menu.ts'
import {
  ingredientsOf,
  ingredientStock,
  returnIngredient,
  takeIngredient,
} from '../recipes/ingredients.ts'
import type { Venue } from '../server/world.ts'
import { bringIn, takeOut } from '../stock/cards.ts'
import { potsOf } from '../stock/goods.ts'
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

/** Takes what so much of a dish needs out of the store; below 0 it is put back. */
export function bookDish(venue: Venue, dish: StoredDish, quantity: number) {
  if (!quantity) return
  const { menuItemRefId, productId } = dish
  if (menuItemRefId && isFromPot(dish, venue)) {
    const pots = potsOf(venue)
    pots.set(menuItemRefId, Math.max(0, round3((pots.get(menuItemRefId) ?? 0) - quantity)))
  } else if (productId) {
    if (quantity > 0) takeOut(venue, productId, quantity)
    else bringIn(venue, productId, -quantity, { sourceKind: 'internal' })
  } else {
    for (const raw of rawForDish(venue, dish, Math.abs(quantity))) {
      if (quantity > 0) takeIngredient(venue, raw.ingredientId, raw.quantity)
      else returnIngredient(venue, raw.ingredientId, raw.quantity)
    }
  }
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
