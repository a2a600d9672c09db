/*
 * Reads a dictated recipe without any model: the text is cut into parts, and each part yields an
 * amount and the library ingredient whose name is most alike. In "edit" mode the result is laid
 * over the current lines, where "bez" removes one and a repeated ingredient replaces its old
 * quantity. The endpoint stores nothing; it returns an estimate.
 */
import type {
  RecipeEstimate,
  RecipeEstimateInput,
  RecipeEstimateLine,
} from '../../src/recipes/records.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { recipeEditors } from './access.ts'
import { ingredientsOf, type StoredIngredient } from './ingredients.ts'
import { mostAlike } from './likeness.ts'

type Library = ReadonlyMap<string, StoredIngredient>

/**
 * The last lookahead keeps a unit from being bitten off a word: in "2 gruszki" the "g" isn't
 * grams, so just the number matches.
 */
const amount = /(\d+(?:[.,]\d+)?)\s*(kg|g|ml|l|szt\.?)?(?![\p{L}\d])/u
const portions = /(\d+)\s*porcj\p{L}*/u
const thousandfold = ['kg', 'l']

/** Whoever dictates says whole words. */
const spokenMeasures: readonly [RegExp, string][] = [
  [/(?<=\d\s*)kilo(gram\p{L}*)?/u, 'kg'],
  [/(?<=\d\s*)gram\p{L}*/u, 'g'],
  [/(?<=\d\s*)mililitr\p{L}*/u, 'ml'],
  [/(?<=\d\s*)litr\p{L}*/u, 'l'],
  [/(?<=\d\s*)sztuk\p{L}*/u, 'szt'],
]

/**
 * Used for ingredients that the library lacks. Kilograms come down to "g" and litres to "ml", in
 * step with the factor of 1000 in readPart.
 */
function unitOf(measure: string) {
  if (!measure || measure.startsWith('szt')) return 'pcs'
  return measure.endsWith('l') ? 'ml' : 'g'
}

/** Reads "200 g mąki": what it is, and how much of it in its own unit. */
function readPart(library: Library, told: string): RecipeEstimateLine {
  // Has to happen before the amount is matched, which accepts short units only: "200 gramów mąki"
  // first becomes "200 g mąki".
  const part = spokenMeasures.reduce((text, [word, short]) => text.replace(word, short), told)
  const [said = '', number, measure = ''] = amount.exec(part) ?? []
  const name = part.replace(said, '').trim()
  const ingredient = mostAlike(library.values(), name)
  // The ingredient's own unit goes before the spoken one.
  const unit = ingredient?.unit ?? unitOf(measure)
  // Without a measure only pieces can be counted: "2 jajka".
  const isSaid = number !== undefined && (measure !== '' || unit === 'pcs')
  const factor = thousandfold.includes(measure) ? 1000 : 1
  // "1,5 kg" becomes 1.5 * 1000 = 1500. An amount that can't be used is replaced by 1 piece or 100
  // g or ml, and marked as guessed.
  return {
    ingredientId: ingredient?.id ?? null,
    name,
    unit,
    quantity: isSaid ? Number(number.replace(',', '.')) * factor : unit === 'pcs' ? 1 : 100,
    guessed: !isSaid,
  }
}

/** A recipe as somebody tells it, or what changes in the one that is there. */
export function readRecipe(
  library: Library,
  {
    text,
    mode,
    currentLines = [],
    currentYield = null,
  }: Omit<RecipeEstimateInput, 'ownerType' | 'ownerId'>,
): RecipeEstimate {
  // Portions go first, or "10 porcji" would be read as an amount. A comma before a digit doesn't
  // split, which keeps "1,5 kg" whole; parts without a letter are dropped.
  const parts = text
    .replace(portions, '')
    .split(/,(?!\d)|\n|\si\s/)
    .map((part) => part.trim())
    .filter((part) => /\p{L}/u.test(part))
  const without = parts.filter((part) => part.startsWith('bez '))
  // The slice cuts off "bez ". A name that matches nothing gives undefined, which removes no line.
  const dropped = without.map((part) => mostAlike(library.values(), part.slice(4))?.id)
  const said = parts
    .filter((part) => !without.includes(part))
    .map((part) => readPart(library, part))
  const kept = mode === 'new' ? [] : currentLines
  // For "bez cebuli, 30 g masła" the onion is dropped and the old 15 g of butter give way to the
  // told 30 g.
  const unchanged = kept
    .filter(({ ingredientId }) => !dropped.includes(ingredientId))
    .filter(({ ingredientId }) => said.every((line) => line.ingredientId !== ingredientId))
    .flatMap(({ ingredientId, quantity }) => {
      const ingredient = library.get(ingredientId)
      // A line whose ingredient is no longer in the library disappears from the estimate.
      if (!ingredient) return []
      return {
        ingredientId,
        name: ingredient.name,
        unit: ingredient.unit,
        quantity,
        guessed: false,
      }
    })
  // Reads the whole text, since the parts have lost their portions. Without a number, or with
  // zero, an edit keeps the current yield and a new recipe has none.
  const recipeYield = Number(portions.exec(text)?.[1]) || (mode === 'edit' ? currentYield : null)
  const note = [...said.map(({ name }) => name), ...without].join(', ')
  return { lines: [...unchanged, ...said], recipeYield, note }
}

export const estimateEndpoints: Endpoint[] = [
  staff('GET', '/menu/recipes/estimate', () => ({ available: true })),

  recipeEditors<RecipeEstimateInput>('POST', '/menu/recipes/estimate', ({ body, venue }) => {
    // The patterns and "bez " are written in lower case, so the text must be too.
    const text = textOf(body.text).toLowerCase()
    return readRecipe(ingredientsOf(venue), { ...body, text })
  }),
]
