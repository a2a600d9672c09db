/*
 * Checks the price of one unit against a table of picked options and portions, all on the same
 * four groups, then looks at the single charges where two extras tie.
 */
import { expect, test } from 'vitest'
import type { OptionGroup } from '@/menu/records'
import { optionChargeMap, unitPrice } from './optionPrices'

/**
 * An option with `price` replaces the price of the dish, one with `delta` adds to it; `freeCount`
 * says how many paid extras cost nothing.
 */
function group(
  selectionType: OptionGroup['selectionType'],
  options: Record<string, { delta?: number; price?: number }>,
  freeCount?: number,
): OptionGroup {
  return {
    id: Object.keys(options).join(),
    name: '',
    selectionType,
    required: false,
    freeCount,
    options: Object.entries(options).map(([id, { delta = 0, price }]) => ({
      id,
      name: id,
      priceDelta: delta,
      price,
      isDefault: false,
    })),
  }
}

const optionGroups = [
  group('single', { small: { price: 16.5 }, large: { price: 24 } }),
  group('multi', { ham: { delta: 3 }, brie: { delta: 4 }, corn: { delta: 2 }, none: {} }, 2),
  group('multi', { olives: { delta: 2 }, capers: { delta: 2.5 }, plain: { delta: -1.2 } }),
  group('multi', { gold: { price: 50 }, sauce: { delta: 3 } }, 1),
]

test.each([
  { price: 20, picked: '', total: 20 },
  { price: 20, picked: 'olives capers', total: 24.5 },
  { price: 20, picked: 'plain', total: 18.8 },
  { price: 20, picked: 'large', total: 24 },
  { price: 20, picked: 'small', total: 16.5 },
  // The dearest extras are the free ones; what costs nothing uses up no free one.
  { price: 20, picked: 'ham', total: 20 },
  { price: 20, picked: 'ham brie corn', total: 22 },
  { price: 20, picked: 'none corn ham', total: 20 },
  { price: 20, picked: 'gold sauce', total: 50 },
  // Only the dish grows with the portion.
  { price: 20, factor: 1.5, picked: '', total: 30 },
  { price: 20, factor: 1.5, picked: 'capers', total: 32.5 },
  { price: 20, factor: 1.5, picked: 'large', total: 34 },
  { price: 8.55, factor: 0.5, picked: '', total: 4.28 },
  { price: 11.5, factor: 0.15, picked: '', total: 1.73 },
])('$price × $factor with "$picked" costs $total', ({ price, factor, picked, total }) => {
  // For "ham brie corn" the two dearest, brie at 4 and ham at 3, are free, so 20 + 2 = 22. Large
  // at factor 1.5 adds its difference unscaled: 30 + (24 − 20) = 34. Half a portion of 8.55 is
  // 4.275, rounded up to 4.28.
  expect(unitPrice({ price, optionGroups }, picked.split(' '), factor)).toBe(total)
})

test('of equally dear extras the first on the menu is free', () => {
  const groups = [group('multi', { first: { delta: 2 }, second: { delta: 2 } }, 1)]
  // The picks come in reverse, yet charges follow the menu's order, and sorting leaves equals
  // where they were.
  expect([...optionChargeMap(groups, ['second', 'first'], 10)]).toEqual([
    ['first', 0],
    ['second', 2],
  ])
})
