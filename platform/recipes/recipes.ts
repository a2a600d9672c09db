import type { RecipeLineInput } from '../../src/recipes/records.ts'
import type { Edit } from '../server/staleEdit.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { seedBatchRecipes, seedDishRecipes } from './seed/recipes.ts'

export interface StoredRecipe {
  lines: RecipeLineInput[]
  /** The portions that the quantities make; none is one. */
  recipeYield: number | null
  editVersion: number
  edited?: Edit
  /** Earlier states, the newest first. */
  history: RecipeVersion[]
}

interface RecipeVersion {
  id: string
  at: string
  by: string | null
  lines: RecipeLineInput[]
  recipeYield: number | null
}

export const dishRecipesOf = stateOf((venue: Venue) => {
  return new Map(venue.isNew ? [] : seedDishRecipes())
})

/** What one batch of a semi-finished product takes. */
export const batchRecipesOf = stateOf((venue: Venue) => {
  return new Map(venue.isNew ? [] : seedBatchRecipes())
})

/** What one portion of a dish takes; nothing is known of a dish that nobody has written down. */
export function portionOf(venue: Venue, menuItemId: string): RecipeLineInput[] {
  const { lines = [], recipeYield } = dishRecipesOf(venue).get(menuItemId) ?? {}
  const portions = recipeYield || 1
  if (portions === 1) return lines
  return lines.map(({ ingredientId, quantity }) => {
    return { ingredientId, quantity: quantity / portions }
  })
}
