import type { RecipeLineInput } from '../../src/recipes/records.ts'
import type { Venue } from '../server/world.ts'
import { ingredientsOf } from './ingredients.ts'
import { batchRecipesOf, dishRecipesOf } from './recipes.ts'

/** What guests must be told of because of the goods in a dish. */
export function recipeAllergens(venue: Venue, menuItemId: string): string[] {
  return allergensIn(venue, dishRecipesOf(venue).get(menuItemId)?.lines)
}

/** What a semi-finished product has from what it is made of. */
export function batchAllergens(venue: Venue, ingredientId: string): string[] {
  return allergensIn(venue, batchRecipesOf(venue).get(ingredientId)?.lines)
}

function allergensIn(venue: Venue, lines: readonly RecipeLineInput[] = []): string[] {
  return lines.flatMap(({ ingredientId }) => {
    const { allergens = [], isSemiFinished } = ingredientsOf(venue).get(ingredientId) ?? {}
    if (!isSemiFinished) return allergens
    return [...allergens, ...batchAllergens(venue, ingredientId)]
  })
}
