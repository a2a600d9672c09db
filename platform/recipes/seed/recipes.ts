/*
 * Seeds recipes for dishes and for semi-finished products, as pairs of id and recipe. Both kinds
 * pass through the same first version, so each starts with one history entry that matches its
 * current lines.
 */
import type { RecipeLineInput } from '../../../src/recipes/records.ts'
import { idOf } from '../../seed/idOf.ts'
import { sharedSeed } from '../../server/sharedSeed.ts'
import type { StoredRecipe } from '../recipes.ts'
import { dishRecipes } from './dishes.ts'
import { readSemiFinished } from './ingredients.ts'
import { readLines } from './readLines.ts'

function firstVersion(lines: RecipeLineInput[], recipeYield: number | null): StoredRecipe {
  // Thirty days back from the moment the seed is built, so the date moves with the clock.
  const at = new Date(Date.now() - 30 * 24 * 3_600_000).toISOString()
  const history = [{ id: 'first', at, by: 'Piotr', lines, recipeYield }]
  return { lines, recipeYield, editVersion: 1, history }
}

/** The recipes of dishes, by the dish's id. */
export const seedDishRecipes = sharedSeed(() => {
  const rows = dishRecipes.split('\n').filter((row) => row.trim())
  return rows.map((row): [string, StoredRecipe] => {
    const [heading = '', lines = ''] = row.trim().split(': ')
    // "Name x 4: Cebula 40" yields 4 portions; without " x " the yield stays null.
    const [name = '', portions] = heading.split(' x ')
    const recipeYield = portions ? Number(portions) : null
    return [idOf(name), firstVersion(readLines(lines), recipeYield)]
  })
})

/** Those of semi-finished products, by the product's id. The product itself knows the yield. */
export const seedBatchRecipes = sharedSeed(() =>
  readSemiFinished().map(({ ingredient, lines }): [string, StoredRecipe] => [
    ingredient.id,
    firstVersion(lines, null),
  ]),
)
