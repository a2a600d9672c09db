import { groupBy } from '@/core/groupBy'
import type { RecipeBook } from '../records'

interface MissingGroup {
  category: string
  dishes: { id: string; name: string }[]
}

/** The dishes among these that still have no recipe, by category in the menu's order. */
export function missingRecipes(
  book: RecipeBook | null,
  isWanted: (dishId: string) => boolean,
): MissingGroup[] {
  const missing = (book?.categories ?? []).flatMap(({ name: category, items }) =>
    items
      .filter(({ id, isResale, lines }) => !isResale && !lines.length && isWanted(id))
      .map((dish) => ({ category, dish })),
  )
  return [...groupBy(missing, ({ category }) => category)].map(([category, group]) => ({
    category,
    dishes: group.map(({ dish: { id, name } }) => ({ id, name })),
  }))
}
