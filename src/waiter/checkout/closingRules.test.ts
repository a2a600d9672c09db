/*
 * Checks when a party's bills can be closed together, which obstacle is named otherwise, and when
 * a party has nothing left to pay. Small builders make an order of up to two lines, and each row
 * of the table changes only what matters to it. An obstacle that a row leaves out is itself
 * expected to be undefined.
 */
import { expect, test } from 'vitest'
import type { OrderLine, OrderLineStatus, SessionOrder } from '../records'
import { closingObstacle, commonMethod, nothingToPay } from './closingRules'
import type { PayMethod } from './methods'

/**
 * Without a bill number the line belongs to nobody. The id joins number and status, so line(1)
 * becomes "1 served" and differs from line(2).
 */
function line(billNo: number | undefined, status: OrderLineStatus = 'served'): OrderLine {
  const dish = { menuItemId: 'soup', name: 'Zupa', qty: 1, unitPrice: 20, discountMinor: 0 }
  return { ...dish, id: `${billNo} ${status}`, status, billNo, options: [] }
}

/** An order of bills with one dish each. */
function order(items: OrderLine[], splitCount = 2): SessionOrder {
  return {
    status: 'seated',
    orderTotal: 40,
    items,
    splitCount,
    closedBills: [],
    issuedBills: [],
    billNames: {},
    billMethods: {},
    receiptIssued: false,
    serviceChargePct: 0,
    tipQuickAmounts: [],
    appGuests: 0,
    objectType: 'table',
    loyaltyReward: false,
  }
}

const both = [line(1), line(2)]

/**
 * What a row leaves out falls back to two served lines on two bills, no method named for either,
 * and printed receipts.
 */
interface Case {
  items?: OrderLine[]
  splitCount?: number
  /** Of bill 1 and bill 2. */
  methods?: (PayMethod | undefined)[]
  prints?: boolean
  obstacle?: string
  method?: string
}

test.each<[string, Case]>([
  ['pay in different ways', { methods: ['cash', 'card'], obstacle: 'PAY_ALL_NEEDS_SAME' }],
  ['all pay by card', { methods: ['card', 'card'], method: 'card' }],
  ['have not all said how they pay', { methods: ['card'], obstacle: 'PAY_ALL_NEEDS_SAME' }],
  [
    'have one bill left, and don’t say how they pay',
    { items: [line(1)], obstacle: 'PAY_HOW_FIRST' },
  ],
  ['mix cash and card', { methods: ['mixed', 'cash'], obstacle: 'MIXED_CLOSE_BILL' }],
  ['get their receipts elsewhere', { prints: false }],
  [
    'still wait for a dish',
    { items: [line(1), line(2, 'ready')], obstacle: 'ORDER_HAS_UNDELIVERED' },
  ],
  [
    'share a dish that nobody took',
    { items: [line(1), line(undefined)], obstacle: 'ORDER_UNASSIGNED_HINT' },
  ],
  ['pay together', { splitCount: 0, method: 'blik' }],
])('guests who %s', (_, given) => {
  const { items = both, splitCount, methods = [], prints = true, obstacle, method } = given
  const party = order(items, splitCount)
  const choices = {
    method: 'blik' as const,
    // Bills count from 1 and the array from 0: with only 'card' given, bill 2 reads methods[1],
    // gets undefined, and so disagrees with bill 1.
    methodOf: (billNo: number) => methods[billNo - 1],
    prints,
  }
  expect(closingObstacle(party, choices)).toBe(obstacle)
  // The common method matters only where nothing stands in the way. With receipts from elsewhere
  // it may be undefined and closing is still allowed.
  if (!obstacle) expect(commonMethod(party, choices)).toBe(method)
})

test('a party can go when all it ordered is paid or cancelled', () => {
  const paid = { ...line(1), paidAt: '2027-01-01T20:00:00Z' }
  expect(nothingToPay(order([paid, line(2, 'cancelled')]))).toBe(true)
  expect(nothingToPay(order([paid, line(2)]))).toBe(false)
  // An empty order has no unpaid line either; its total of 0 is what keeps it from counting as
  // settled.
  expect(nothingToPay({ ...order([]), orderTotal: 0 })).toBe(false)
})
