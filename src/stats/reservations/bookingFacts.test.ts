/*
 * Pins how column heights are rounded, and both edges of each colour band for missed bookings.
 */
import { expect, test } from 'vitest'
import { columnHeight, noShowColour } from './bookingFacts'

test('a column is as high as its share of the highest one, whole pixels halves up', () => {
  // One of 4 gives 17.5, which becomes 18.
  expect([4, 2, 1].map((count) => columnHeight(count, 4))).toEqual([70, 35, 18])
})

test.each([
  [7, 'success'],
  [7.1, 'warning'],
  [15, 'warning'],
  [15.1, 'error'],
])('%d %% of guests who did not come is a %s', (percent, colour) => {
  expect(noShowColour(percent)).toBe(colour)
})
