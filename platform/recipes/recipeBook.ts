/*
 * Turns stored recipe lines, which hold only ids and quantities, into lines with names and units
 * that can be read. The book endpoint uses this to list the dishes by category, followed by the
 * semi-finished products with their batches.
 */
import type { RecipeBook, RecipeLine, RecipeLineInput } from '../../src/recipes/records.ts'
import { menuOf } from '../menu/menu.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { ingredientsOf } from './ingredients.ts'
import { batchRecipesOf, dishRecipesOf } from './recipes.ts'

/** The lines with what the ingredients are called now. */
export function namedLines(venue: Venue, lines: readonly RecipeLineInput[] = []): RecipeLine[] {
  return lines.flatMap(({ ingredientId, quantity }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    // A line whose ingredient is gone is left out rather than shown without a name; flatMap drops
    // the empty array.
    if (!ingredient) return []
    const { name, unit, isSemiFinished } = ingredient
    return { id: ingredientId, ingredientId, name, unit, quantity, isSemiFinished }
  })
}

/**
 * A dish or product without a recipe passes undefined here and gets an empty list, so it still
 * appears in the book.
 */
function bookLines(venue: Venue, lines: readonly RecipeLineInput[] = []) {
  return namedLines(venue, lines).map(({ name, quantity, unit }) => ({ name, quantity, unit }))
}

export const recipeBookEndpoints: Endpoint[] = [
  // Set menus take no recipe of their own, so they are no dishes that lack one.
  staff('GET', '/menu/recipes/book', ({ venue }): RecipeBook => ({
    categories: menuOf(venue).map(({ id, name, items }) => ({
      id,
      name,
      items: items
        .filter(({ isSet }) => !isSet)
        .map((item) => ({
          id: item.id,
          name: item.name,
          isResale: item.productId !== null,
          lines: bookLines(venue, dishRecipesOf(venue).get(item.id)?.lines),
        })),
    })),
    semis: [...ingredientsOf(venue).values()]
      .filter(({ isSemiFinished }) => isSemiFinished)
      .map(({ id, name, unit, batchYield }) => {
        // The yield comes from the ingredient, which saving a batch recipe keeps up to date.
        return {
          name,
          unit,
          batchYield,
          lines: bookLines(venue, batchRecipesOf(venue).get(id)?.lines),
        }
      }),
  })),
]
