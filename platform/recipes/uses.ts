import type { MenuOption } from '../../src/menu/editor/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { buffetMenuOf } from '../buffet/store.ts'
import { allItems, menuOf } from '../menu/menu.ts'
import type { Venue } from '../server/world.ts'
import { batchRecipesOf, dishRecipesOf } from './recipes.ts'

export function holds(lines: readonly RecipeLineInput[] | undefined, id: string): boolean {
  return lines?.some(({ ingredientId }) => ingredientId === id) ?? false
}

/** Whether an answer to a dish's question adds the ingredient or leaves it out. */
export function isAbout({ removesIngredientId, ingredients }: MenuOption, id: string): boolean {
  return removesIngredientId === id || holds(ingredients, id)
}

/** How many dishes of the card and of the buffet, semi-finished products and answers use it. */
export function usesOf(venue: Venue, id: string) {
  const dishes = allItems(venue).filter((item) => {
    return holds(dishRecipesOf(venue).get(item.id)?.lines, id)
  })
  const buffet = buffetMenuOf(venue).dishes.filter(({ recipe }) => holds(recipe, id))
  const semis = [...batchRecipesOf(venue).values()].filter(({ lines }) => holds(lines, id))
  const groups = [...menuOf(venue), ...allItems(venue)].flatMap(({ optionGroups }) => optionGroups)
  const options = groups.flatMap((group) => group.options).filter((one) => isAbout(one, id))
  return {
    dishes: dishes.length,
    buffet: buffet.length,
    semis: semis.length,
    options: options.length,
  }
}

export function isUsed(venue: Venue, id: string): boolean {
  return Object.values(usesOf(venue, id)).some((count) => count > 0)
}
