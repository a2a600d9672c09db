/*
 * Checks which leading number is read from a text.
 */
import { expect, test } from 'vitest'
import { readQuantity } from './readQuantity'

// "1 5000" gives 1, as a group needs exactly three digits.
test.each([
  ['2,5 kg', 2.5],
  ['1 500', 1500],
  ['1\u00a0500,25 zł', 1500.25],
  ['12 500 000', 12_500_000],
  ['1 50', 1],
  ['1 5000', 1],
  ['1,5,2', 1.5],
  ['.5', 0.5],
  ['-3', -3],
  ['', null],
  ['kg 5', null],
  ['-', null],
])('"%s" is counted as %s', (text, quantity) => {
  expect(readQuantity(text)).toBe(quantity)
})
