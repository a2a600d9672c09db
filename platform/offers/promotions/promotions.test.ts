/*
 * Checks promotions from saving to the receipt: when they run, what they take off, which inputs
 * are refused and how uses are counted. Nearly all of it goes through venueWith, which sets a
 * false clock, signs in an owner, saves a variation of one coffee offer and opens a table. Tests
 * then ask for quotes at the table or the till, or send orders, and move the clock by hand when
 * time has to pass. Expected amounts follow from the demo menu, where a latte costs 18, a
 * cappuccino 16 and an espresso 10.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PromotionInput, SavedPromotion } from '../../../src/offers/promotions/records.ts'
import type { Quote } from '../../../src/ordering/records.ts'
import type { SessionOrder } from '../../../src/waiter/records.ts'
import type { Receipt } from '../../fiscal/receiptRecord.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { plainPromotion } from './seed.ts'

beforeEach(() => {
  // Only these two are replaced, so other timers keep running. The false time doesn't advance by
  // itself, which makes tests at the edge of an hour repeatable.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
})
afterEach(() => {
  // Otherwise the false clock would stay in place after the test.
  vi.useRealTimers()
})

const coffees = ['espresso', 'cappuccino', 'latte', 'flat-white']

/**
 * Valid as it stands, so a case that changes one or two fields shows the effect of just those.
 * Weekdays count from Monday as 0, which makes this Monday to Thursday.
 */
const halfPriceCoffee: PromotionInput = {
  ...plainPromotion,
  name: 'Druga kawa za pół ceny',
  scope: 'item',
  scopeIds: coffees,
  benefit: 'second_cheaper',
  value: 50,
  codes: [],
  weekdays: '0,1,2,3',
  hourFrom: '15:00',
  hourTo: '17:00',
}

/** A venue whose owner has just saved this promotion. The time is that of the venue's clock. */
async function venueWith(change: Partial<PromotionInput>, time = '2026-10-07T16:00') {
  // The offset is written out so that the result doesn't depend on the time zone of the machine.
  const clock = (local: string) => vi.setSystemTime(new Date(`${local}+02:00`))
  // Set before anything else, so that signing in, saving and opening the table all happen at the
  // test's time.
  clock(time)
  const owner = openBrowser()
  await owner.signIn('owner')
  // The reply is kept whole and a refusal doesn't throw, which lets tests look at the error.
  const saved = await owner.call<SavedPromotion>('POST /promotions', {
    ...halfPriceCoffee,
    ...change,
  })
  const { id } = (await owner.call<{ id: string }>('POST /sessions/open', { tableId: 'sala-1' }))
    .data
  const orderLines = (lines: string) =>
    lines.split(', ').map((line) => {
      const [qty, menuItemId] = line.split(' ')
      return { menuItemId, qty: Number(qty) }
    })
  /** What the lines cost less at a table: "2 latte, 1 espresso". */
  const off = async (lines: string) => {
    const body = { lines: orderLines(lines) }
    const { discounts } = (await owner.call<Quote>(`POST /sessions/${id}/quote`, body)).data
    // Adds up all discounts in the quote, so one from another promotion would show in the figure
    // too.
    return discounts.reduce((sum, { amount }) => sum + amount, 0)
  }
  const atCounter = async (lines: string, serveMode = 'here') => {
    const body = { lines: orderLines(lines), serveMode }
    return (await owner.call<Quote>('POST /counter/quote', body)).data
  }
  const order = (lines: string) =>
    owner.call<SessionOrder>(`POST /sessions/${id}/order`, { lines: orderLines(lines) })
  return { ...owner, saved, id, clock, off, atCounter, order, orderLines }
}

// The start belongs to the offer and the end doesn't: 15:00 counts and 17:00 is too late. The
// discount of 5 is half of the espresso, the cheaper of the two.
test.each([
  ['before it begins', '2026-10-07T14:59', 0],
  ['in its first minute', '2026-10-07T15:00', 5],
  ['in its last minute', '2026-10-08T16:59:59', 5],
  ['at its end', '2026-10-08T17:00', 0],
  ['on a Friday', '2026-10-09T16:00', 0],
])('the second coffee %s', async (_when, time, discount) => {
  const { off } = await venueWith({}, time)
  expect(await off('1 latte, 1 espresso')).toBe(discount)
})

/**
 * The end is earlier than the start, so the offer runs past midnight. At 01:59 on Saturday the day
 * before is asked, and that is Friday, still within dateTo. At 01:00 on Friday the day before is
 * Thursday, so nothing comes off.
 */
const friday = { weekdays: '4', hourFrom: '22:00', hourTo: '02:00', dateTo: '2026-10-09' }
// An end of 00:00 also lies before the start, but no time is earlier than 00:00, so only the
// evening part is left. Without hours the offer fills the whole day, up to 23:59 on its last date.
test.each([
  ['on the evening it begins', friday, '2026-10-09T22:00', 5],
  ['past midnight, after its last day', friday, '2026-10-10T01:59', 5],
  ['at its end in the night', friday, '2026-10-10T02:00', 0],
  ['in the night before', friday, '2026-10-09T01:00', 0],
  ['until midnight', { weekdays: '', hourTo: '00:00' }, '2026-10-09T23:59', 5],
  ['from midnight on', { weekdays: '', hourTo: '00:00' }, '2026-10-10T00:00', 0],
  [
    'on its last day, without hours',
    { ...friday, hourFrom: null, hourTo: null },
    '2026-10-09T23:59',
    5,
  ],
  [
    'on the day after',
    { weekdays: '', dateTo: '2026-10-09', hourFrom: null, hourTo: null },
    '2026-10-10T00:00',
    0,
  ],
])('an offer around midnight: %s', async (_when, change, time, discount) => {
  const { off } = await venueWith(change, time)
  expect(await off('1 latte, 1 espresso')).toBe(discount)
})

test.each<[string, Partial<PromotionInput>, string, number]>([
  ['every second one, the cheapest first', {}, '3 latte, 2 espresso', 10],
  ['to the grosz', { value: 33 }, '2 cappuccino', 5.28],
  ['a fixed price', { benefit: 'fixed_price', value: 9.99 }, '2 latte', 16.02],
  ['an amount for each piece', { benefit: 'amount', value: 2.5 }, '2 latte, 1 cola', 5],
  ['never beer', { scope: 'category', scopeIds: ['piwo'] }, '4 ipa', 0],
  ['an excluded dish', { excludeItemIds: ['latte'] }, '4 latte', 0],
  ['too few of them', { minQty: 3 }, '2 latte', 0],
  ['enough of them', { minQty: 3 }, '3 latte', 9],
  ['an order that is large only by its beer', { minTotal: 50 }, '2 latte, 3 ipa', 0],
  [
    'the deeper of two, never both',
    { scopeIds: ['sernik-krakowski'], benefit: 'percent' },
    '2 sernik-krakowski',
    25,
  ],
  [
    'a gift from another shelf',
    { benefit: 'free_item', minQty: 2, giftItemId: 'cola' },
    '4 latte, 3 cola',
    11,
  ],
  [
    'a gift for each set',
    { benefit: 'free_item', minQty: 2, giftItemId: 'cola', giftRepeat: true },
    '4 latte, 3 cola',
    22,
  ],
  [
    'a gift earns no other',
    { benefit: 'free_item', minQty: 2, giftItemId: 'latte', giftRepeat: true },
    '5 latte',
    18,
  ],
  ['what is only for the app', { appOnly: true }, '2 latte', 0],
  ['what is only taken away', { channels: ['takeout'] }, '2 latte', 0],
  ['what its budget leaves', { maxAmount: 4 }, '2 latte', 4],
  [
    'the whole order, at a table',
    { scope: 'order', scopeIds: [], benefit: 'percent' },
    '2 latte',
    0,
  ],
  ['what is switched off', { isActive: false }, '2 latte', 0],
])('an order gets cheaper: %s', async (_case, change, lines, discount) => {
  const { off, saved } = await venueWith(change)
  // Without this, a refused promotion would look like a correct discount of 0.
  expect(saved.error).toBeNull()
  expect(await off(lines)).toBe(discount)
})

test('the till takes off what holds for a whole order, and in its own channel', async () => {
  const { atCounter } = await venueWith({
    scope: 'order',
    benefit: 'percent',
    value: 10,
    channels: ['dine_in'],
  })
  // Ten percent is taken from the lattes alone, 3.6 of 36. The beer stays at its full 22, so 58
  // becomes 54.4.
  expect(await atCounter('2 latte, 1 ipa')).toMatchObject({
    total: 54.4,
    discounts: [{ amount: 3.6 }],
  })
  expect((await atCounter('2 latte', 'togo')).discounts).toEqual([])
})

test('a table pays what was quoted, also when the offer ends before the order is sent', async () => {
  const { off, order, clock, call } = await venueWith({}, '2026-10-07T16:59:50')
  // This quote is what holds the price: the order half a minute later still costs 27, though the
  // offer ended at 17:00.
  expect(await off('2 latte')).toBe(9)
  clock('2026-10-07T17:00:20')
  expect((await order('2 latte')).data.orderTotal).toBe(27)
  // Another round is another question.
  expect((await order('2 latte')).data.orderTotal).toBe(63)
  const [used] = (await call<{ usesCount: number; amountUsed: number }[]>('GET /promotions')).data
  // The new promotion comes first in the list. Only the first round became cheaper, so one use and
  // 9 are counted, not two.
  expect(used).toMatchObject({ usesCount: 1, amountUsed: 9 })
})

test('the till is told the new price when the offer has ended', async () => {
  const { call, clock, orderLines, atCounter } = await venueWith({}, '2026-10-07T16:59:50')
  const { total: expectedTotal } = await atCounter('2 latte')
  // Unlike at the table, an earlier quote doesn't hold here. The till expects 27, the sale would
  // now cost 36, and the reply carries the new total.
  clock('2026-10-07T17:00')
  const sale = {
    lines: orderLines('2 latte'),
    serveMode: 'here',
    paidMethod: 'cash',
    expectedTotal,
  }
  expect(await call('POST /counter/sale', sale)).toMatchObject({
    error: 'PRICE_CHANGED',
    data: { total: 36 },
  })
})

test('the receipt names what the till has charged', async () => {
  const { call, simulate, orderLines, atCounter } = await venueWith({})
  const { total: expectedTotal } = await atCounter('2 latte')
  // Makes sure that the offer applies; at the full 36 the receipt would prove nothing about
  // discounts.
  expect(expectedTotal).toBe(27)
  const sale = {
    lines: orderLines('2 latte'),
    serveMode: 'here',
    paidMethod: 'cash',
    expectedTotal,
  }
  await call('POST /counter/sale', sale)
  const receipts = (await simulate('/printer/receipts')) as Receipt[]
  expect(receipts.at(-1)).toMatchObject({ total: 27 })
})

// Each row breaks one rule of an otherwise valid offer. The amount of 10 equals the price of an
// espresso, the cheapest coffee covered, and equal is already too much.
test.each<[Partial<PromotionInput>, string]>([
  [{ scopeIds: [] }, 'PROMO_SCOPE_IDS_REQUIRED'],
  [{ scope: 'order', benefit: 'second_cheaper' }, 'PROMO_BENEFIT_SCOPE'],
  [{ scope: 'order', benefit: 'fixed_price' }, 'PROMO_FIXED_ORDER'],
  [{ value: 101 }, 'PROMO_VALUE_INVALID'],
  [{ value: 0 }, 'PROMO_VALUE_INVALID'],
  [{ benefit: 'amount', value: 10 }, 'PROMOTION_AMOUNT_EXCEEDS_PRICE'],
  [{ eligibility: 'code' }, 'PROMO_CODES_REQUIRED'],
  [{ eligibility: 'code', codes: ['pierogi20'] }, 'PROMO_CODE_TAKEN'],
  [{ benefit: 'free_item', minQty: 2 }, 'PROMO_GIFT_REQUIRED'],
  [{ benefit: 'free_item', giftItemId: 'cola' }, 'PROMO_MINQTY_REQUIRED'],
])('a promotion with %o is refused', async (change, error) => {
  const { saved, call } = await venueWith(change)
  expect(saved.error).toBe(error)
  // The list has the same length as before the attempt, so the refused promotion wasn't stored.
  expect((await call<unknown[]>('GET /promotions')).data).toHaveLength(7)
})

test('a price below the cost of the goods is stored, and named', async () => {
  const { saved } = await venueWith({ benefit: 'fixed_price', value: 0.5, scopeIds: ['latte'] })
  // The warning comes with a successful save. Only the latte is in scope, so it is the only dish
  // named.
  expect(saved.data.warnings).toMatchObject([{ name: 'Latte', priceAfter: 0.5 }])
})

test('a code that works once is good for one order', async () => {
  const { call, id, order } = await venueWith({
    eligibility: 'code',
    codes: ['Kawa1'],
    codesSingleUse: true,
  })
  // Ordered before the code is said, so the discount of 9 falls on lattes that are already on the
  // bill. The code is then said in small letters, though it was saved with a capital.
  await order('2 latte')
  const say = (session: string) =>
    call<{ discount: number }>(`POST /sessions/${session}/promo-code`, { code: 'kawa1' })
  expect((await say(id)).data).toMatchObject({ discount: 9 })
  // Saying it again at the same table is no error but gives nothing more, while another table is
  // refused below.
  expect((await say(id)).data).toMatchObject({ discount: 0, already: true })
  const other = await call<{ id: string }>('POST /sessions/open', { tableId: 'sala-4' })
  expect(await say(other.data.id)).toMatchObject({ error: 'PROMO_CODE_INVALID' })
})

test('an offer that is changed while it runs keeps count of what it gave', async () => {
  const { call, saved, order, off } = await venueWith({ maxUses: 1 })
  await order('2 latte')
  const change = { ...halfPriceCoffee, maxUses: 1, dateTo: '2026-10-08' }
  await call(`PUT /promotions/${saved.data.id}`, change)
  // The new last day is still ahead, so only the kept count can stop the offer: one use of one
  // allowed. Had the change reset it, 9 would come off again.
  expect(await off('2 latte')).toBe(0)
})
