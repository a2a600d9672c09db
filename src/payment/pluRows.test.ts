/*
 * Checks how order lines merge into rows for a separate till: by dish id, or by name where there
 * is none.
 */
import { expect, test } from 'vitest'
import { pluRows } from './pluRows'

test('each dish is punched once, by its code, and what the till does not know comes last', () => {
  const line = { qty: 1, unitPrice: 10 }
  const codes = new Map(Object.entries({ soup: '12', cake: '3', beer: '100', tea: '' }))
  const rows = pluRows(
    [
      { ...line, name: 'Serwis' },
      { ...line, name: 'Piwo', menuItemId: 'beer' },
      { ...line, name: 'Zupa', menuItemId: 'soup', qty: 2, discountMinor: 100 },
      { ...line, name: 'Herbata', menuItemId: 'tea' },
      { ...line, name: 'Ciasto', menuItemId: 'cake' },
      { ...line, name: 'Zupa', menuItemId: 'soup' },
      { ...line, name: 'Serwis' },
    ],
    codes,
  )
  // The soup is 2 × 10 − 1 + 10 = 29. Codes sort as numbers, 3 before 12 before 100, and an empty
  // code counts as unknown.
  expect(rows.map(({ qty, code, name, total }) => [qty, code, name, total])).toEqual([
    [1, '3', 'Ciasto', 10],
    [3, '12', 'Zupa', 29],
    [1, '100', 'Piwo', 10],
    [2, undefined, 'Serwis', 20],
    [1, '', 'Herbata', 10],
  ])
})
