/*
 * Replaces one ingredient with another everywhere a venue uses it. The checks come before the
 * first write, so a returned code means that nothing has changed. After them the dish and batch
 * recipes, the buffet dishes and the option groups are rewritten, and the source is deleted last,
 * when nothing current takes it any more.
 */
import type { MenuOption, OptionGroup } from '../../src/menu/editor/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { buffetMenuOf } from '../buffet/store.ts'
import { menuOf } from '../menu/menu.ts'
import type { Venue } from '../server/world.ts'
import { hasCard } from '../stock/cards.ts'
import { findIngredient, ingredientsOf } from './ingredients.ts'
import { batchRecipesOf, dishRecipesOf } from './recipes.ts'
import { holds, isAbout } from './uses.ts'

type Lines = readonly RecipeLineInput[]

/**
 * Makes an ingredient part of another: recipes take that from now on, and this one goes. Gives the
 * code of why it can't be done.
 */
export function merge(venue: Venue, sourceId: string, targetId: string): string | null {
  const source = findIngredient(venue, sourceId)
  const target = ingredientsOf(venue).get(targetId)
  if (!target || target === source) return 'MERGE_SAME'
  if (source.isSemiFinished || target.isSemiFinished) return 'MERGE_SEMI'
  // Quantities are added up without conversion, so 200 g and 3 pcs could not become one line.
  if (source.unit !== target.unit) return 'MERGE_UNIT_MISMATCH'
  if (hasCard(venue, sourceId)) return 'MERGE_SOURCE_HAS_CARDS'

  for (const recipes of [dishRecipesOf(venue), batchRecipesOf(venue)]) {
    for (const [ownerId, recipe] of recipes) {
      if (!holds(recipe.lines, sourceId)) continue
      // Setting a key that the map already has adds no entry, so it doesn't disturb the loop. The
      // version number and history stay as they were.
      recipes.set(ownerId, { ...recipe, lines: moved(recipe.lines, sourceId, targetId) })
    }
  }
  for (const dish of buffetMenuOf(venue).dishes) {
    if (holds(dish.recipe, sourceId)) dish.recipe = moved(dish.recipe, sourceId, targetId)
  }

  const asked = (groups: OptionGroup[]) =>
    groups.map(({ options, ...group }) => ({
      ...group,
      options: options.map((one) => (isAbout(one, sourceId) ? answer(one) : one)),
    }))
  // An option can name the source as what it removes, as what it adds, or both. One without
  // ingredients stays without them.
  const answer = ({ removesIngredientId, ingredients, ...option }: MenuOption): MenuOption => ({
    ...option,
    removesIngredientId: removesIngredientId === sourceId ? targetId : removesIngredientId,
    ingredients: ingredients && moved(ingredients, sourceId, targetId),
  })
  const menu = menuOf(venue).map((category) => ({
    ...category,
    optionGroups: asked(category.optionGroups),
    items: category.items.map((item) => ({ ...item, optionGroups: asked(item.optionGroups) })),
  }))
  // Refills the same array instead of replacing it, because menuOf hands out the stored list
  // itself.
  menuOf(venue).splice(0, Infinity, ...menu)
  ingredientsOf(venue).delete(sourceId)
  return null
}

/** What held both takes as much of the one as of the two before. */
function moved(lines: Lines, from: string, to: string): RecipeLineInput[] {
  // With 30 of the source and 20 of the target, the result is a single line of 50, standing where
  // the first of them stood.
  const amounts = new Map<string, number>()
  for (const { ingredientId, quantity } of lines) {
    const id = ingredientId === from ? to : ingredientId
    amounts.set(id, (amounts.get(id) ?? 0) + quantity)
  }
  return [...amounts].map(([ingredientId, quantity]) => ({ ingredientId, quantity }))
}
