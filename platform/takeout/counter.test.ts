/*
 * Runs counter sales and external orders through the endpoints as a signed-in waiter. One test
 * follows a single order from quote to sale to the list of open orders and expects the same total
 * throughout. The other sends bodies that must be refused and compares the error codes.
 */
import { expect, test } from 'vitest'
import type { Quote } from '../../src/ordering/records.ts'
import type { CounterSaleReply } from '../../src/takeout/counter/records.ts'
import type { TakeoutOrder } from '../../src/takeout/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

const lines = [
  { menuItemId: 'carpaccio-z-buraka', qty: 2 },
  { menuItemId: 'margherita', qty: 1 },
]

async function till() {
  const browser = openBrowser()
  await browser.signIn('waiter')
  return browser
}

test('a sale costs what was quoted, with coupon, discounts, boxes and bag', async () => {
  const { call } = await till()
  const order = {
    lines,
    serveMode: 'togo',
    couponCode: '111111',
    staffDiscounts: [
      { promotionId: 'na-przeprosiny', line: 0, qty: 1 },
      { promotionId: 'staly-gosc' },
    ],
  }
  const { data: quote } = await call<Quote>('POST /counter/quote', order)
  expect(quote).toMatchObject({ couponApplied: true, toKitchen: true })
  // The quoted total goes back as expectedTotal, since the sale is refused when the two differ.
  const sale = { ...order, paidMethod: 'cash', expectedTotal: quote.total }
  const { data: sold } = await call<CounterSaleReply>('POST /counter/sale', sale)
  expect(sold.orderTotal).toBe(quote.total)
  const { data: open } = await call<TakeoutOrder[]>('GET /takeout')
  expect(open.find(({ sessionId }) => sessionId === sold.sessionId)).toMatchObject({
    pickupCode: sold.number,
    chargedAmount: quote.total,
    paidMethod: 'cash',
  })
  // A coupon is good for one sale.
  expect((await call<Quote>('POST /counter/quote', order)).data.couponApplied).toBe(false)
})

const beer = [{ menuItemId: 'ipa', qty: 1 }]
/**
 * A valid external order; the rows below each spoil one part of it.
 */
const external = { provider: 'glovo', externalId: 'G-1', lines }

// Pager 7 and order G-7731 must already be in the venue that openBrowser gives, because no step
// here creates them.
test.each([
  ['PRICE_CHANGED', 'POST /counter/sale', { lines, serveMode: 'here', expectedTotal: 1 }],
  ['PAGER_BUSY', 'POST /counter/sale', { lines: beer, serveMode: 'here', pagerNo: 7 }],
  ['ALCOHOL_NOT_TOGO', 'POST /counter/sale', { lines: beer, serveMode: 'togo' }],
  ['ALCOHOL_NOT_TOGO', 'POST /takeout/external', { ...external, lines: beer }],
  ['EXTERNAL_NO_REQUIRED', 'POST /takeout/external', { ...external, externalId: ' ' }],
  ['EXTERNAL_DUPLICATE', 'POST /takeout/external', { ...external, externalId: 'G-7731' }],
])('%s refuses %s', async (code, request, body) => {
  const { call } = await till()
  // The quote supplies a matching total, so a row fails for its own reason and not for the price.
  // As body is spread last, the first row keeps its expectedTotal of 1 and gets PRICE_CHANGED.
  const quote = await call<Quote>('POST /counter/quote', { serveMode: 'here', ...body })
  const { error } = await call(request, { expectedTotal: quote.data.total, ...body })
  expect(error).toBe(code)
})
