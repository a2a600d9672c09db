/*
 * Pins the rounding up of dish quantities: 12.5 a portion for 33% of 20 guests is 82.5, so 83.
 */
import { expect, test } from 'vitest'
import { dishQuantity } from './dishQuantity'

test.each([
  [25, 55, 20, 275],
  [12.5, 33, 20, 83],
  [1, 100, 45, 45],
  [150, 0, 20, 0],
  [null, 100, 20, null],
])('%d a portion, taken by %d percent of %d guests, are %d', (portion, takeRate, covers, qty) => {
  expect(dishQuantity({ portionPerCover: portion, takeRate }, covers)).toBe(qty)
})
