/*
 * Tests the functions behind the order lookup without rendering a page: the search, the step from
 * day to day, the texts of receipts and payments, and the difference between an order's total and
 * its parts. Only the labels have to be loaded first, with a Pinia active.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { addDays } from '@/core/time/days'
import { adjustmentOf } from './adjustment'
import { paymentText, receiptText } from './lookupTexts'
import type { LookupPayment, OrderLookupEntry } from './records'
import { searchOrders } from './searchOrders'

const labels = useLabels()

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * Each order has "2× Żurek" unless told otherwise, and its `sessionId` says by what it should be
 * found.
 */
const order = (sessionId: string, known: Partial<OrderLookupEntry>): OrderLookupEntry => ({
  sessionId,
  at: '',
  kind: 'table',
  dishes: '2× Żurek',
  takenBy: [],
  total: 0,
  cancelled: false,
  receipts: [],
  ...known,
})
const orders = [
  order('by number', { number: '007', dishes: '7× Pierogi' }),
  order('by receipt', { receipts: [{ receiptNo: 7, number: 1046 }] }),
  order('by print', { receipts: [{ printNo: '0055' }] }),
  order('by table', { place: 'Stół 7' }),
  order('others', { place: 'Stół 17', guestName: 'Józef Łódź', takenBy: ['Kasia'] }),
]

// "#007" is read as 7: it finds the number "007", the receipt 7 and "Stół 7", but not "Stół 17". A
// lone "#" holds no digits, so it is searched as a word and finds nothing, while a blank search
// leaves all orders.
test.each([
  ['#007', ['by number', 'by receipt', 'by table']],
  ['55', ['by print']],
  [' lodz ', ['others']],
  ['KASIA', ['others']],
  ['zurek', ['by receipt', 'by print', 'by table', 'others']],
  ['stol 7', ['by table']],
  ['#', []],
  [' ', orders.map(({ sessionId }) => sessionId)],
])('"%s" finds %j', (search, found) => {
  expect(searchOrders(orders, search).map(({ sessionId }) => sessionId)).toEqual(found)
})

test('days pass over the ends of months, years and summer time', () => {
  expect(addDays('2027-01-01', -1)).toBe('2026-12-31')
  // Clocks in Europe go forward on 28 March 2027, which leaves that day 23 hours; a step must
  // still move the date by exactly one.
  expect(addDays('2027-03-27', 1)).toBe('2027-03-28')
  expect(addDays('2027-03-28', 1)).toBe('2027-03-29')
  expect(addDays('', 1)).toBe('')
})

test('a receipt is called by its own number and that of its print', () => {
  // The system's own number 3 gives way to the printer's 12 and shows only where that is missing.
  expect(receiptText(labels, { receiptNo: 12, printNo: 55, number: 3 })).toBe(
    'Paragon 12 · wydruk 55',
  )
  expect(receiptText(labels, { number: 3 })).toBe('Paragon 3')
})

// The patterns are anchored, so a method shown where it doesn't belong would fail. The times carry
// no zone and are read as local ones, so 12:05 holds wherever the tests run.
test.each<[LookupPayment, RegExp]>([
  [{ charge: 'refunded', kind: 'prepaid', method: 'blik' }, /^Zwrócone gościowi$/],
  [{ charge: 'failed', kind: 'external' }, /^Płatność nieudana$/],
  [{ kind: 'wallet', method: 'card', paidAt: '2027-01-01T12:05' }, /^Opłacone z góry · 12:05$/],
  [{ method: 'blik', paidAt: '2027-01-01T12:05' }, /^Płatność przy odbiorze · BLIK · 12:05$/],
  [{ method: 'cash' }, /^Płatność przy odbiorze$/],
])('the payment %j reads %s', (payment, text) => {
  expect(paymentText(labels, payment)).toMatch(text)
})

const soup = { qty: 2, unitPrice: 28.35, status: 'served' }
const gone = { qty: 1, unitPrice: 44, status: 'cancelled' }
// Two soups cost 56.70 and the cancelled dish counts for nothing. So 59.70 less fees of 3 leaves
// 0, 51.03 leaves -5.67 and 56.13 leaves -0.57. A total of 0 means that the whole order was
// cancelled, and the result is 0 rather than -56.70.
test.each([
  ['cost what its dishes and fees do', [soup, gone], { packagingFee: 2, bagFee: 1 }, 59.7, 0],
  ['had a discount', [soup], {}, 51.03, -5.67],
  ['had a discount and paid for service', [soup, gone], {}, 56.13, -0.57],
  ['was cancelled', [gone], {}, 0, 0],
  ['was cancelled before its dishes were', [soup], {}, 0, 0],
])('the sums of an order that %s add up', (_, lines, fees, total, adjustment) => {
  const known = { name: '', options: [], removals: [], at: '' }
  const record = { lines: lines.map((line) => ({ ...known, ...line })), ...fees, total }
  // `toBe` is exact, so a remainder from adding fractions would fail here.
  expect(adjustmentOf(record)).toBe(adjustment)
})
