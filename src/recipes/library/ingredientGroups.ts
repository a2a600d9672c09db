import type { Labels } from '@/core/i18n/labels'
import { byName } from '@/core/i18n/nameOrder'
import { stockCategoryLabel } from '@/stock/cardState'
import type { Ingredient } from '../records'

interface IngredientGroup {
  /** The category's slug; "other" for all that have none the catalogue knows. */
  id: string
  title: string
  rows: Ingredient[]
}

const others = 'other'
/** Those have a tab of their own. */
const ownProducts = 'semi-finished'

/** What is bought, by category in the catalogue's order; categories without goods are left out. */
export function groupIngredients(
  labels: Labels,
  ingredients: readonly Ingredient[],
  categories: readonly string[],
): IngredientGroup[] {
  const rows = new Map<string, Ingredient[]>([...categories, others].map((slug) => [slug, []]))
  for (const ingredient of ingredients.filter((one) => !one.isSemiFinished).sort(byName)) {
    const own = rows.get(ingredient.categorySlug ?? others) ?? rows.get(others)
    own?.push(ingredient)
  }
  return [...rows]
    .filter(([slug, { length }]) => length && slug !== ownProducts)
    .map(([id, own]) => ({ id, title: stockCategoryLabel(labels, id), rows: own }))
}

/** Somebody still has to say what kind of goods these are. */
export function lacksCategory({ id }: IngredientGroup): boolean {
  return id === others
}
