/*
 * Checks cent rounding and sums on amounts that binary fractions would spoil.
 */
import { expect, test } from 'vitest'
import { roundMoney, sumMoney } from './money'

// Halves go up below zero too: -234.5 cents become -234.
test.each([
  [8.575, 8.58],
  [1.005, 1.01],
  [1.715 * 5, 8.58],
  [0.1 + 0.2, 0.3],
  [1.0049, 1],
  [-2.345, -2.34],
  [1234567.895, 1234567.9],
])('%s is %s to the cent', (amount, rounded) => {
  expect(roundMoney(amount)).toBe(rounded)
})

test('a long bill adds up to the cent', () => {
  expect(sumMoney(Array.from({ length: 1000 }, () => 0.1))).toBe(100)
  expect(sumMoney([])).toBe(0)
})
