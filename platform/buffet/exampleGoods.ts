import { addIngredient, ingredientNamed } from '../recipes/library.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { seedIngredients } from '../recipes/seed/ingredients.ts'
import type { Venue } from '../server/world.ts'
import type { StoredDish } from './store.ts'

/**
 * Examples are cooked from what a kitchen usually has. What this one lacks is created along with
 * them, and named in the reply.
 */
export function createMissingGoods(venue: Venue, dishes: readonly StoredDish[]) {
  const created: { name: string }[] = []
  for (const dish of dishes) {
    dish.recipe = dish.recipe.flatMap((line) => {
      if (ingredientsOf(venue).has(line.ingredientId)) return line
      const usual = seedIngredients().find(({ id }) => id === line.ingredientId)
      if (!usual) return []
      const own = ingredientNamed(venue, usual.name)
      if (own) return own.unit === usual.unit ? { ...line, ingredientId: own.id } : []
      const { id, name, unit, categorySlug, allergens } = usual
      addIngredient(venue, { id, name, unit, categorySlug, allergens })
      created.push({ name })
      return line
    })
  }
  return created
}
