/*
 * Checks when cash still has to be counted: the highest earlier count decides, not the last, and
 * 250.004 against 250 is within the tolerance.
 */
import { expect, test } from 'vitest'
import { cashToCount } from './cashToCount'

test.each([
  [0, [], false],
  [0, [100], false],
  [250, [], true],
  [250, [250], false],
  [250, [249.99], true],
  [250.004, [250], false],
  [200, [180], true],
  [250, [250, 100], false],
])('%d zł in hand, counted at %j: to count %j', (cashExpected, closes, isNeeded) => {
  const reconciliations = closes.map((expectedCash) => ({ expectedCash }))
  expect(cashToCount({ totals: { cashExpected }, reconciliations })).toBe(isNeeded)
})
