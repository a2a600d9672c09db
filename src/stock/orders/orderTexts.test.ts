/*
 * Checks the small rules behind order texts and values, mostly as tables of input and expected
 * result. The `line` helper supplies a complete line, 2 kg at 3 each, and a test overrides just
 * the fields it is about.
 */
import { expect, test } from 'vitest'
import {
  deliveryDayNames,
  isLegacyLinePrice,
  needsPackSize,
  orderLineValue,
  packsText,
  receivedDifference,
} from './orderTexts'
import type { PurchaseOrderLine } from './records'

function line(given: Partial<PurchaseOrderLine>): PurchaseOrderLine {
  return {
    id: 'line',
    name: 'Cebula',
    productId: null,
    unit: 'kg',
    orderAmount: 2,
    unitPrice: 3,
    lineTotal: 6,
    packSize: 1,
    packLabel: '',
    splits: [],
    ...given,
  }
}

// Packs are rounded up, 10.5 / 5 = 2.1 to 3, with at least one. In binary, 8.4 / 1.2 comes out
// slightly above 7 and must still give 7.
test.each([
  [5, 10, '2 × worek'],
  [5, 10.5, '3 × worek'],
  [5, 0.2, '1 × worek'],
  [1.2, 8.4, '7 × worek'],
  [1, 10, ''],
])('in packs of %d, %d are "%s"', (packSize, quantity, text) => {
  expect(packsText({ packSize, packLabel: 'worek' }, quantity)).toBe(text)
})

test.each([
  ['kg', 1, true],
  ['kg', 5, false],
  ['szt', 1, false],
])('a good in %s with packs of %d lacks its pack: %s', (unit, packSize, expected) => {
  expect(needsPackSize(line({ unit, packSize }))).toBe(expected)
})

// Differences are rounded to thousandths: 0.0004 vanishes, 0.0005 becomes 0.001.
test.each([
  [2.0004, 0],
  [1.9996, 0],
  [2.0005, 0.001],
  [1.999, -0.001],
  [undefined, 0],
])('of 2 ordered, %d received differ by %d', (receivedAmount, difference) => {
  expect(receivedDifference(line({ receivedAmount }))).toBeCloseTo(difference, 6)
})

test.each([
  [3, undefined, true],
  [3, 'net', false],
  [null, undefined, false],
  [undefined, undefined, false],
])('a price of %s, kept as %s, is an old one: %s', (unitPrice, priceBasis, expected) => {
  expect(isLegacyLinePrice(line({ unitPrice, priceBasis }))).toBe(expected)
})

// The ordered total of 6 holds until the status is received; then 1.5 × 3 = 4.5.
test('a line is worth what came, once it came', () => {
  const short = line({ receivedAmount: 1.5 })
  expect(orderLineValue({ status: 'sent' }, short)).toBe(6)
  expect(orderLineValue({ status: 'received' }, short)).toBe(4.5)
})

test('delivery days are written as weekdays', () => {
  expect(deliveryDayNames('1, 3,5')).toBe('pon., śr., pt.')
  expect(deliveryDayNames('')).toBe('')
})
