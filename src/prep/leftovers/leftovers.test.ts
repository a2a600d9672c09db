/*
 * Checks which leftovers are offered for counting, and how a typed count holds while the stock
 * behind it changes.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import { leftoverRows, type LeftoverRow } from './leftoverRows'
import { useCountedAmounts } from './useCountedAmounts'

test('only what is there can be counted, pots first', () => {
  // Dish and sauce share the id "a", so their keys differ only by the prefix of their kind.
  const dish = { id: 'a', suggestedPortions: null }
  const semi = { id: 'a', name: 'Sos', unit: 'ml' }
  const rows = leftoverRows(
    [
      { ...dish, name: 'Bigos', preparedPortions: 26 },
      { ...dish, name: 'Zupa', preparedPortions: 0 },
    ],
    [{ ...semi, stockQuantity: 1500 }],
  )
  expect(rows.map(({ name, unit }) => `${name} ${unit}`)).toEqual(['Bigos porcja', 'Sos ml'])
  expect(new Set(rows.map(({ key }) => key)).size).toBe(2)
})

test('a count keeps its unit while guests eat on, and nobody counts what they leave alone', () => {
  const counts = useCountedAmounts({} as Labels)
  const sauce = (qty: number): LeftoverRow => {
    return { key: 'a', kind: 'ingredient', id: 'a', name: 'Sos', qty, unit: 'g' }
  }
  expect(counts.countedOf(sauce(1387.5))).toBe(1387.5)
  expect(counts.countedOf(sauce(990))).toBe(990)
  // At 1100 g the field shows kilograms, and that unit is kept with the number: 0.5 still means
  // 500 g once 990 g are left.
  counts.type(sauce(1100), 0.5)
  expect([counts.unitOf(sauce(990)), counts.countedOf(sauce(990))]).toEqual(['kg', 500])
  // An emptied field counts as null and doesn't fall back to the 990 in stock.
  counts.type(sauce(990), null)
  expect(counts.countedOf(sauce(990))).toBeNull()
})
