import type { Ingredient, IngredientCatalogue, IngredientInput, RecipeBook } from '../records'
import { categoryAtStation, type RecipeStation } from '../visibleAtStation'
import type { IngredientOpening } from './useIngredientLibrary'

interface IngredientForm {
  name: string
  unit: Ingredient['unit']
  categorySlug: string | null
  isSemiFinished: boolean
  allergens: string[]
}

export function openedForm({ ingredient, isSemi = false, name = '' }: IngredientOpening) {
  return {
    name: ingredient?.name ?? name,
    unit: ingredient?.unit ?? 'g',
    categorySlug: ingredient ? ingredient.categorySlug : isSemi ? 'semi-finished' : null,
    isSemiFinished: ingredient?.isSemiFinished ?? isSemi,
    allergens: [...(ingredient?.allergens ?? [])].sort(),
  } satisfies IngredientForm
}

/** Whether the same would be saved: the order in which allergens were ticked says nothing. */
export function sameForm(one: IngredientForm, other: IngredientForm): boolean {
  const facts = ({ name, unit, categorySlug, allergens }: IngredientForm) =>
    JSON.stringify([name.trim(), unit, categorySlug, [...allergens].sort()])
  return facts(one) === facts(other)
}

/** What is sent. Allergens only when they changed: each of their changes is told to the guests. */
export function formBody(form: IngredientForm, stored?: Ingredient): IngredientInput {
  const { unit, categorySlug, isSemiFinished } = form
  const allergens = [...form.allergens].sort()
  const isTold = stored && allergens.join() !== [...stored.allergens].sort().join()
  return {
    name: form.name.trim(),
    unit,
    ...(categorySlug && { categorySlug }),
    ...(isTold && { allergens }),
    ...(!stored && isSemiFinished && { isSemiFinished }),
  }
}

/** The categories of a station, those that the venue uses first; the one that is set never lacks. */
export function categoryChoices(
  { categories, categoryDomains }: IngredientCatalogue,
  station: RecipeStation,
  ingredients: readonly Ingredient[],
  current: string | null,
): string[] {
  const used = new Set(ingredients.map(({ categorySlug }) => categorySlug))
  const own = categories.filter((slug) => categoryAtStation(slug, station, categoryDomains))
  return [
    ...(current && !own.includes(current) ? [current] : []),
    ...own.filter((slug) => used.has(slug)),
    ...own.filter((slug) => !used.has(slug)),
  ]
}

/** In how many recipes an ingredient stands: all of them show its new name. */
export function recipesWith(book: RecipeBook | null, name: string): number {
  const sought = name.trim().toLowerCase()
  const recipes = [
    ...(book?.categories ?? []).flatMap(({ items }) => items),
    ...(book?.semis ?? []),
  ]
  return recipes.filter(({ lines }) =>
    lines.some((line) => line.name.trim().toLowerCase() === sought),
  ).length
}
