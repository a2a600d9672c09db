/*
 * Turns the recipe book into sections for `printRecipeBook`: one for each menu category, then a
 * last one for the semi-finished products. Each recipe becomes a name, its lines with amounts as
 * text and, where it makes more than one portion or a known batch, a note of how much.
 */
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { printRecipeBook, type RecipeDish } from '@/device/print/papers/printRecipeBook'
import { baseUnitLabel } from '@/stock/unitLabels'
import type { BaseUnit, RecipeBook } from '../records'

/**
 * All recipes on paper, into a window that was opened by the tap. `yields` tells the dishes whose
 * recipe fills a pot: nobody is to take it for one portion.
 */
export function printRecipes(
  labels: Labels,
  { categories, semis }: RecipeBook,
  yields: ReadonlyMap<string, number>,
  venueName: string | null,
  target: Window | null,
) {
  const amount = (quantity: number, unit: BaseUnit) => `${quantity} ${baseUnitLabel(labels, unit)}`

  function entry(name: string, lines: RecipeBook['semis'][number]['lines']): RecipeDish {
    const goods = lines.map((line) => ({ name: line.name, qty: amount(line.quantity, line.unit) }))
    return { name, lines: goods }
  }

  // Resold goods are dropped, but their category keeps its heading even if no dish remains.
  const dishes = categories.map(({ name, items }) => ({
    heading: name,
    dishes: items
      .filter(({ isResale }) => !isResale)
      .map(({ id, name, lines }) => {
        // A dish without a known yield counts as one portion and gets no note; a yield of 20 is
        // noted as 20 portions.
        const n = yields.get(id) ?? 1
        return {
          ...entry(name, lines),
          ...(n > 1 && { sub: formatPlural(labels.PORTIONS_CNT, { n }) }),
        }
      }),
  }))
  // A batch yield of null or 0 adds no note.
  const products = semis.map(({ name, unit, batchYield, lines }) => ({
    ...entry(name, lines),
    ...(batchYield && { sub: amount(batchYield, unit) }),
  }))

  printRecipeBook(
    `${labels.RECIPES_TITLE} — ${venueName ?? ''}`,
    new Date().toLocaleDateString('pl-PL'),
    [...dishes, { heading: labels.PREP_REF_SEMI, dishes: products }],
    labels.RECIPE_EMPTY,
    labels.RECIPES_PRINT_PDF,
    target,
  )
}
