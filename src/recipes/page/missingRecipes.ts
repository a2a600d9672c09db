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
  const groups = new Map<string, MissingGroup['dishes']>()
  for (const { name: category, items } of book?.categories ?? []) {
    for (const { id, name, isResale, lines } of items) {
      if (isResale || lines.length || !isWanted(id)) continue
      groups.set(category, [...(groups.get(category) ?? []), { id, name }])
    }
  }
  return [...groups].map(([category, dishes]) => ({ category, dishes }))
}
