/*
 * Checks the limits on what one venue may get and what stays here, for plain stock and for
 * deliveries.
 */
import { expect, test } from 'vitest'
import { mostFor, staysHere } from './transferPlan'

const flour = { productId: 'flour', name: 'Mąka', unit: 'kg' } as const

// With 10 arrived and 4 passed on, 6 are left, but 3 on hand allow no more than 3.
test.each([
  ['what is on hand', { available: 10 }, { park: 4 }, 6, 6],
  ['less than the delivery has left', { available: 3, arrived: 10, transferred: 4 }, {}, 3, 6],
  ['the rest of the delivery', { available: 20, arrived: 10, transferred: 4 }, { park: 1 }, 5, 5],
  ['stock below nothing', { available: -2 }, {}, 0, 0],
  ['grams', { available: 0.3 }, { park: 0.1 }, 0.2, 0.2],
])('%s can be passed on', (_, stock, plan, most, stays) => {
  expect(mostFor({ ...flour, ...stock }, plan, 'river')).toBe(most)
  expect(staysHere({ ...flour, ...stock }, plan)).toBe(stays)
})
