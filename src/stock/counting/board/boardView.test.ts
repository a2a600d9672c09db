/*
 * Checks the filter and the sum of the board view on one ingredient with three cards, the last of
 * which holds no known amount of it.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import type { StocktakeBoardNode } from '../records'
import { boardView, recountedQuantity } from './boardView'

const flour: StocktakeBoardNode = {
  kind: 'ingredient',
  id: 'flour',
  name: 'Mąka',
  unit: 'g',
  countable: false,
  products: [
    { id: 'a', name: 'Mąka 1 kg', unit: 'szt', theoretical: 2, ingredientPerUnit: 1000 },
    { id: 'b', name: 'Żółta', unit: 'szt', theoretical: 3, ingredientPerUnit: 1000 },
    { id: 'c', name: 'Worek', unit: 'szt', theoretical: 5 },
  ],
}

test('an ingredient is what was counted of its cards, and the books for the others', () => {
  expect(recountedQuantity(flour, () => null)).toBe(null)
  // Card a gives 1 × 1000, b falls back on its books with 3 × 1000, and c adds 5 × 0.
  expect(recountedQuantity(flour, ({ id }) => (id === 'a' ? 1 : null))).toBe(4000)
  // A typed zero is a count, so the 2 in a's books no longer matter.
  expect(recountedQuantity(flour, ({ id }) => (id === 'a' ? 0 : null))).toBe(3000)
})

test('a search finds an ingredient by its cards, without the tails of Polish letters', () => {
  const groups = [{ key: 'dry', label: 'Suche', nodes: [flour] }]
  const found = (search: string) => boardView({} as Labels, groups, search)
  expect(found(' ZOL ')[0]?.rows[0]?.node).toBe(flour)
  expect(found('ryba')).toEqual([])
})
