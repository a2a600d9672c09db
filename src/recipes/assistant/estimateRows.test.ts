/*
 * Pins down how proposed recipe lines compare with the recipe's current ones, and when a proposal
 * is complete enough to be taken over.
 */
import { expect, test } from 'vitest'
import { completeLines, estimateLineStatus } from './estimateRows'

const current = [
  { ingredientId: 'a', quantity: 100 },
  { ingredientId: 'b', quantity: 2 },
]

// 100.0005 differs from the current 100 by 0.0005, which is under the tolerance of 0.001. A null
// ingredient matches no line and is therefore new.
test.each([
  ['a', 100.0005, 'same'],
  ['b', 3, 'changed'],
  ['d', 20, 'new'],
  [null, 20, 'new'],
] as const)('a proposed line %s of %s is %s', (ingredientId, quantity, status) => {
  expect(estimateLineStatus({ ingredientId, quantity }, current)).toBe(status)
})

test('nothing is taken over while a line lacks its ingredient or quantity', () => {
  const row = { key: 1, name: '', unit: 'g' as const, guessed: false }
  const whole = { ...row, ingredientId: 'a', quantity: 5 }
  expect(completeLines([whole])).toEqual([{ ingredientId: 'a', quantity: 5 }])
  expect(completeLines([whole, { ...row, ingredientId: null, quantity: 5 }])).toBeNull()
  expect(completeLines([whole, { ...row, ingredientId: 'a', quantity: null }])).toBeNull()
})
