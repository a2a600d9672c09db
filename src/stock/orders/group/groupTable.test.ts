/*
 * Checks the grouping of order lines into rows and the sums over them, on one small table shared
 * by both tests.
 */
import { expect, test } from 'vitest'
import type { PurchaseOrderLine } from '../records'
import { groupOrderRows, groupSums } from './groupTable'

function line(name: string, unit: string, orderAmount: number): PurchaseOrderLine {
  return {
    id: `${name}-${orderAmount}`,
    name,
    unit,
    orderAmount,
    productId: null,
    unitPrice: 1.15,
    lineTotal: 0,
    packSize: 1,
    packLabel: '',
    splits: [],
  }
}

const rows = groupOrderRows({
  parts: [
    { venueId: 'river', items: [line('Żurek', 'l', 1), line('Cebula', 'kg', 5)] },
    { venueId: 'park', items: [line(' cebula ', 'kg', 3), line('Cebula', 'g', 0)] },
  ],
})

test('venues share a row for the same good in the same unit', () => {
  expect(rows.map(({ key, cells }) => [key, cells.size])).toEqual([
    ['cebula|kg', 2],
    ['cebula|g', 1],
    ['żurek|l', 1],
  ])
})

test('a venue that doesn’t take part is left out of every sum but its own', () => {
  const sums = groupSums(
    rows,
    ({ orderAmount }) => orderAmount,
    (venueId) => venueId === 'river',
  )
  // The park's 3 kg are left out, so 5 × 1.15 = 5.75 remains; its own sum is still 3 × 1.15 =
  // 3.45. The zero line in grams is the park's too, which is why `hasZero` stays false.
  expect(rows.map(sums.quantity)).toEqual([5, 0, 1])
  expect(rows.map(sums.value)).toEqual([5.75, 0, 1.15])
  expect(sums.venue('park')).toBe(3.45)
  expect(sums.hasZero).toBe(false)
})
