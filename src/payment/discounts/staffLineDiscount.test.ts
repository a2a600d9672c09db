/*
 * Pins down how a staff discount on a line is rounded, capped and limited to the pieces of that
 * line.
 */
import { expect, test } from 'vitest'
import { staffLineDiscount } from './staffLineDiscount'

// After the title come benefit, value, unit price, quantity, pieces and the expected discount. Ten
// percent of 12.99 is 1.299, rounded to 1.30 and taken twice: 2.60. Half of 2.01 is 1.005, which
// floating point holds just below the half, yet it has to become 1.01. With null all three pieces
// count, 3 × 1.25 = 3.75, and 7.9 pieces are cut down to the 3 on the line.
test.each([
  ['is rounded for each piece', 'percent', 10, 12.99, 3, 2, 2.6],
  ['rounds halves up', 'percent', 50, 2.01, 1, 1, 1.01],
  ['never costs more than the piece', 'amount', 20, 12.99, 1, 1, 12.99],
  ['covers the line without a quantity', 'percent', 10, 12.5, 3, null, 3.75],
  ['covers whole pieces of the line', 'amount', 1, 12.5, 3, 7.9, 3],
] as const)('a staff discount %s', (_, benefit, value, unitPrice, qty, pieces, discount) => {
  // `toBe` compares exactly, so a sum that was not rounded to whole cents again would fail.
  expect(staffLineDiscount({ benefit, value }, { unitPrice, qty }, pieces)).toBe(discount)
})
