/*
 * Builds the starting ingredients from three sources: larder goods that recipes can measure, a
 * short list the larder lacks, and semi-finished products read from rows of text. Every source
 * starts from the same defaults and overrides what it knows. The semi-finished reader also hands
 * back recipe lines, which are dropped here and used where batch recipes are seeded.
 */
import type { BaseUnit } from '../../../src/recipes/records.ts'
import { idOf } from '../../seed/idOf.ts'
import { sharedSeed } from '../../server/sharedSeed.ts'
import type { StoredIngredient } from '../ingredients.ts'
import { semiFinished } from './dishes.ts'
import { readLarder } from './readLarder.ts'
import { readLines } from './readLines.ts'

const plain = {
  isSemiFinished: false,
  batchYield: null,
  minQuantity: 0,
  parQuantity: null,
  made: 0,
  allergensChecked: false,
  thumbUrl: '',
}

/**
 * Keyed by the exact name. Quantities are in the recipe unit, so 3000 for Krewetki means grams,
 * while the larder's own marks count stock units and aren't carried over.
 */
const special: Record<string, Partial<StoredIngredient>> = {
  Mięta: { station: 'bar' },
  Cytryna: { station: 'both' },
  Żurawina: { categorySlug: null },
  Krewetki: { minQuantity: 3000, parQuantity: 15000 },
  Kurki: { minQuantity: 10000, parQuantity: 15000 },
}

/** Cooks wrote them down, but the store has never heard of them. */
const unstocked: Pick<StoredIngredient, 'name' | 'unit' | 'categorySlug'>[] = [
  { name: 'Liść laurowy', unit: 'g', categorySlug: 'spices-herbs' },
  { name: 'Drożdże świeże', unit: 'g', categorySlug: 'flour-baking' },
  { name: 'Woda niegazowana', unit: 'ml', categorySlug: null },
]

/** Nobody had to read a label to know that there is nothing in them. */
const plainGoods = ['vegetables', 'fruit', 'fresh-herbs', 'meat', 'poultry']

export const seedIngredients = sharedSeed((): StoredIngredient[] => {
  // Goods whose unit reads "-" arrive with a null unit and fall out here, so packaging and
  // cleaners never become ingredients. A larder category of 'semi-finished' doesn't set
  // isSemiFinished: Zakwas żytni stays a bought good.
  const raw = readLarder().flatMap(({ id, name, unit, category, allergens }) =>
    unit
      ? {
          ...plain,
          id,
          name,
          unit,
          categorySlug: category,
          allergens,
          allergensChecked: allergens.length > 0 || plainGoods.includes(category),
        }
      : [],
  )
  const written = unstocked.map((one) => ({
    ...plain,
    ...one,
    id: idOf(one.name),
    allergens: [],
  }))
  // The exceptions are spread last, otherwise the category or minimum from the source would win
  // over them.
  return [...raw, ...written, ...readSemiFinished().map(({ ingredient }) => ingredient)].map(
    (ingredient) => ({
      ...ingredient,
      ...special[ingredient.name],
    }),
  )
})

/** What the venue makes itself, each with the recipe of one batch. */
export function readSemiFinished() {
  return semiFinished
    .trim()
    .split('\n')
    .map((row) => {
      // Cells are name, unit, batch yield, amount made and recipe; the recipe separates its own
      // lines by commas.
      const [name = '', unit, batch, made, recipe = ''] = row.split('|').map((cell) => cell.trim())
      const ingredient: StoredIngredient = {
        ...plain,
        id: idOf(name),
        name,
        unit: unit as BaseUnit,
        categorySlug: 'semi-finished',
        allergens: [],
        isSemiFinished: true,
        batchYield: Number(batch),
        made: Number(made),
      }
      return { ingredient, lines: readLines(recipe) }
    })
}
