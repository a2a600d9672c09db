/*
 * Checks that typed or spoken amounts come out rounded to two decimals, and that a part above the
 * due 100 leaves an empty field.
 */
import { expect, test } from 'vitest'
import { readMixedAmount, restOf, writeMixedAmount } from './mixedAmount'

test.each([
  ['1 000,5', 1000.5],
  ['12,345', 12.35],
  ['trzydzieści złotych', 30],
  ['gotówka', null],
  ['  ', null],
])('reads %j', (text, amount) => {
  expect(readMixedAmount(text)).toBe(amount)
})

test.each([
  [30.5, '69,50'],
  [100, '0,00'],
  [120, ''],
  [null, ''],
])('of 100, %d leaves %j', (part, rest) => {
  expect(writeMixedAmount(restOf(100, part))).toBe(rest)
})
