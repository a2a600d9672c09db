/*
 * Checks the amounts shown around a quote: plain sums of the bag without one, a line's discount
 * out of it, and the new total carried by a refused sale's error.
 */
import { expect, test } from 'vitest'
import { ApiError } from '@/core/api/errors'
import { bagPackaging, bagSubtotal, priceChangedTotal, quoteLineDiscount } from './quoteAmounts'

test('a bag is summed up without crumbs', () => {
  const bag = [
    { unitPrice: 0.1, qty: 3, packaging: 1.1 },
    { unitPrice: 12.35, qty: 1 },
  ]
  // The comparison is exact, and 0.1 * 3 alone gives 0.30000000000000004, so unrounded sums would
  // fail here.
  expect([bagSubtotal(bag), bagPackaging(bag)]).toEqual([12.65, 3.3])
})

test.each([
  { quoted: { discount: 2.5, lineLevel: true, qty: 2 }, discount: 2.5 },
  { quoted: { discount: 2.5, lineLevel: false, qty: 2 }, discount: 0 },
  { quoted: { discount: 2.5, lineLevel: true, qty: 3 }, discount: 0 },
  { quoted: undefined, discount: 0 },
])('a line of 2 priced as $quoted is $discount cheaper', ({ quoted, discount }) => {
  expect(quoteLineDiscount({ qty: 2 }, quoted)).toBe(discount)
})

// Number(null) is 0, so a null total has to become NaN first to end as null and not as a price of
// 0.
test.each([
  [new ApiError(409, 'PRICE_CHANGED', { total: 48.5 }), 48.5],
  [new ApiError(409, 'PRICE_CHANGED', { total: '48.5' }), 48.5],
  [new ApiError(409, 'PRICE_CHANGED', { total: null }), null],
  [new ApiError(409, 'PRICE_CHANGED'), null],
  [new ApiError(409, 'PAGER_BUSY', { total: 48.5 }), null],
  [new Error('PRICE_CHANGED'), null],
])('after %o the new total is %s', (error, total) => {
  expect(priceChangedTotal(error)).toBe(total)
})
