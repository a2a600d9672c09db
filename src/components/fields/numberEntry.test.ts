/*
 * Checks the helpers of a typed number field: text to number and back, steps, bounds and
 * half-typed texts. Exact comparison with `toBe` works because results are rounded through decimal
 * text.
 */
import { describe, expect, test } from 'vitest'
import { withinBounds, format, isUnfinished, parseTypedNumber, stepFrom } from './numberEntry'

// Only the first comma becomes a point, so "1,2,3" turns into "1.2,3", which is no number.
test.each([
  ['2,5', 2.5],
  [' 2.5 ', 2.5],
  ['1 234,50', 1234.5],
  ['1\u00a0234', 1234],
  ['1,', 1],
  ['-3', -3],
  ['', null],
  ['-', null],
  ['1,2,3', null],
  ['dwa', null],
])('reads %j as %j', (text, number) => {
  expect(parseTypedNumber(text)).toBe(number)
})

test.each([
  [1.5, 2, '1,50'],
  [1.555, 2, '1,555'],
  [12, 0, '12'],
  [0.5, 0, '0,5'],
  [1234567.25, undefined, '1234567,25'],
  [0.123456, undefined, '0,1235'],
  [-0.00001, undefined, '0'],
])('writes %d with %s decimals as %s', (number, decimals, text) => {
  expect(format(number, decimals)).toBe(text)
})

// The step sets the decimals: 1.37 + 0.5 is 1.87, written with one place as 1.9.
test.each([
  [0.3, 0.1, 1, 0.4],
  [1, 0.25, 1, 1.25],
  [1.37, 0.5, 1, 1.9],
  [0.3, 0.1, -1, 0.2],
  [7, 5, -1, 2],
] as const)('steps from %d by %d', (start, step, direction, result) => {
  expect(stepFrom(start, step, direction)).toBe(result)
})

test('keeps a number within its bounds and four decimals', () => {
  expect(withinBounds(150, { max: 100 })).toBe(100)
  expect(withinBounds(-1, { min: 0 })).toBe(0)
  expect(withinBounds(1.23456, {})).toBe(1.2346)
})

describe('a text still being typed', () => {
  test.each(['', '-', ',', '-,', '2'])('%j is unfinished from 10 on', (text) => {
    expect(isUnfinished(text, { min: 10 })).toBe(true)
  })
  // "abc" gives no number either, but it is more than a bare sign or separator.
  test.each(['10', '150', 'abc'])('%j is finished', (text) => {
    expect(isUnfinished(text, { min: 10 })).toBe(false)
  })
})
