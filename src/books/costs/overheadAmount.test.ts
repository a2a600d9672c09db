/*
 * Pins down rounding to whole amounts, zero as a valid cost, and null for whatever is none.
 */
import { expect, test } from 'vitest'
import { readOverheadAmount } from './overheadAmount'

test.each([
  ['1 200,50', 1201],
  ['12,4', 12],
  ['12.5 zł', 13],
  ['0', 0],
  ['-5', null],
  ['1.200,00', null],
  ['czynsz', null],
  [' ', null],
])('"%s" reads %s', (text, amount) => {
  expect(readOverheadAmount(text)).toBe(amount)
})
