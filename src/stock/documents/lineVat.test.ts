/*
 * Pins the money rules of a purchase line in tables: its worth, the rate read from a text, the
 * split into net and VAT, and a farmer's refund.
 */
import { expect, test } from 'vitest'
import { lineValue, readVatRate, rrAmounts, splitVat } from './lineVat'

// 1.25 × 7.99 = 9.9875, hence 9.99. The document's own total counts just where no unit price is
// given, and a missing quantity as zero.
test.each([
  [{ qty: 1.25, unitPrice: 7.99 }, 9.99],
  [{ qty: 3, unitPrice: null, total: 12 }, 12],
  [{ qty: null, unitPrice: 5 }, 0],
  [{ qty: 2 }, 0],
])('%j is worth %d', (line, value) => {
  expect(lineValue(line)).toBe(value)
})

// Null means that no rate could be read, which differs from an exempt line's 0.
test.each([
  ['23', 23],
  ['23%', 23],
  ['8,5 %', 8.5],
  ['zw', 0],
  ['np.', 0],
  ['A', null],
  ['101', null],
  ['', null],
  [null, null],
])('the rate %j is %d percent', (rate, percent) => {
  expect(readVatRate(rate)).toBe(percent)
})

// From gross, VAT is 12.3 × 23 / 123 = 2.3.
test.each([
  [12.3, 'gross', 23, { net: 10, vat: 2.3, gross: 12.3 }],
  [10, 'net', 23, { net: 10, vat: 2.3, gross: 12.3 }],
  [10, 'net', null, { net: 10, vat: 0, gross: 10 }],
] as const)('%d %s at %s percent', (value, basis, rate, parts) => {
  expect(splitVat(value, basis, rate)).toEqual(parts)
})

// 10.05 × 0.07 = 0.7035, so the refund is 0.70 and the farmer gets 10.75.
test.each([
  [100, { refund: 7, due: 107 }],
  [10.05, { refund: 0.7, due: 10.75 }],
])('a farmer gets %d and the refund', (net, amounts) => {
  expect(rrAmounts(net)).toEqual(amounts)
})
