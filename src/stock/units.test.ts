import { expect, test } from 'vitest'
import { autoUnitFactor } from './units'

test.each([
  ['kg', 'g', 1000],
  ['l', 'ml', 1000],
  ['ml', 'ml', 1],
  ['g', 'kg', null],
  ['kg', 'ml', null],
  ['szt', 'pcs', null],
])('one %s holds so many %s: %s', (stockUnit, baseUnit, factor) => {
  expect(autoUnitFactor(stockUnit, baseUnit)).toBe(factor)
})
