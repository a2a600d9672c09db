/*
 * Feeds sentences as people would dictate them to readRecipe, with the demo venue's ingredients as
 * the library, and compares the lines in a short notation. The texts are in lower case already,
 * because that step belongs to the endpoint.
 */
import { expect, test } from 'vitest'
import { demoSeed } from '../seed/demoSeed.ts'
import { readRecipe } from './estimate.ts'
import { ingredientsOf } from './ingredients.ts'

const [venue] = demoSeed().venues
if (!venue) throw new Error('the demo has no venue')
const library = ingredientsOf(venue)

/**
 * Given in every case, though only "edit" may use them; the "new" cases show that they are
 * ignored.
 */
const currentLines = [
  { ingredientId: 'cebula', quantity: 40 },
  { ingredientId: 'maslo', quantity: 15 },
]

test.each([
  [
    'new',
    '1,5 kg mąki, 2 jajka i pół kostki masła',
    ['maka-pszenna 1500', 'jajko 2', 'maslo 100?'],
  ],
  ['new', '2 l śmietany na 10 porcji, pieprz', ['smietana-18 2000', 'null 1?']],
  ['new', '300 ml bulionu', ['bulion-drobiowy 300']],
  ['new', '200 gramów mąki, 2 litry śmietany', ['maka-pszenna 200', 'smietana-18 2000']],
  ['edit', 'bez cebuli, 30 g masła', ['maslo 30']],
  ['edit', '5 g soli', ['cebula 40', 'maslo 15', 'null 5']],
] as const)('%s: %s', (mode, text, lines) => {
  const estimate = readRecipe(library, { mode, text, currentLines })
  // A trailing "?" marks a guessed quantity, and "null" an ingredient that the library doesn't
  // have: "pieprz" becomes "null 1?".
  expect(
    estimate.lines.map((line) => `${line.ingredientId} ${line.quantity}${line.guessed ? '?' : ''}`),
  ).toEqual(lines)
  expect(estimate.recipeYield).toBe(text.includes('porcji') ? 10 : null)
})
