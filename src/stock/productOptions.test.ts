/*
 * Checks the word search and the content text of stock cards against small tables of examples.
 */
import { expect, test } from 'vitest'
import { polishLabels } from '@/core/i18n/polish'
import type { Labels } from '@/core/i18n/labels'
import { contentText, hasAllWords } from './productOptions'
import type { StockProduct } from './records'

// The blank search splits into nothing but empty strings, which are dropped; every() is true for
// no words, so it finds any name.
test.each([
  ['zolty ser', 'Ser żółty plastry', true],
  ['ser x', 'Ser żółty plastry', false],
  ['łosoś', 'LOSOS wędzony', true],
  ['losos', 'Łosoś', true],
  ['   ', 'Masło', true],
])('"%s" finds %s: %s', (search, name, expected) => {
  expect(hasAllWords(name, search)).toBe(expected)
})

// The last three rows each break another condition: 0 isn't positive, kg is itself a measure, and
// pcs is neither g nor ml.
test.each([
  [{ unit: 'szt', ingredientPerUnit: 250, ingredientUnit: 'g' }, '1 szt = 250 g'],
  [{ unit: 'opak', ingredientPerUnit: 1.5, ingredientUnit: 'ml' }, '1 opak. = 1,5 ml'],
  [{ unit: 'opak', ingredientPerUnit: 0, ingredientUnit: 'ml' }, ''],
  [{ unit: 'kg', ingredientPerUnit: 1000, ingredientUnit: 'g' }, ''],
  [{ unit: 'opak', ingredientPerUnit: 6, ingredientUnit: 'pcs' }, ''],
] as const)('%o holds "%s"', (given, expected) => {
  const product = { id: 'card', name: 'Ser', ...given } satisfies Partial<StockProduct>
  expect(contentText(polishLabels as unknown as Labels, product)).toBe(expected)
})
