/*
 * Checks paying for an order from end to end, through the same calls a waiter makes. Each test
 * seats a party whose dinner is served and worth 194, then pays, splits or discounts it and
 * compares the answers with the order and the printer's receipts. The bank, the printer and the
 * guest are driven by simulations, and time moves only when a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sumMoney } from '../../../src/core/money.ts'
import type { FiscalReceipt } from '../../../src/fiscal/records.ts'
import type { OrderLookupRecord } from '../../../src/history/lookup/records.ts'
import { listedBills } from '../../../src/waiter/bills/sessionBills.ts'
import { amountDue, lineValue } from '../../../src/waiter/orderLines.ts'
import type { ReceiptSummary, SessionOrder } from '../../../src/waiter/records.ts'
import type { Receipt } from '../../fiscal/receiptRecord.ts'
import { openBrowser } from '../../server/testBrowser.ts'

beforeEach(() => {
  // Only these two are faked. Promises and the other timers run for real, so calls still get their
  // answers while the clock stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
})
afterEach(() => {
  vi.useRealTimers()
})

/**
 * Worth 96, 42, 38 and 18, which makes 194. Tests refer to the lines by their place here: pierogi,
 * burger, beer, coffee.
 */
const dinner = [
  { menuItemId: 'pierogi-ruskie', qty: 3 },
  { menuItemId: 'burger-klasyczny', qty: 1 },
  { menuItemId: 'piwo-pszeniczne', qty: 2 },
  { menuItemId: 'flat-white', qty: 1 },
]

/** A party that has got everything it ordered, and the waiter who takes their money. */
async function party(lines: object[] = dinner) {
  const waiter = openBrowser()
  await waiter.signIn('waiter')
  const { id } = (await waiter.call<{ id: string }>('POST /sessions/open', { tableId: 'sala-1' }))
    .data

  // Read anew each time, as lines change with every split, discount and payment.
  const order = async () => (await waiter.call<SessionOrder>(`GET /sessions/${id}/order`)).data
  const serve = async () => {
    for (const line of (await order()).items) {
      // A line is made ready at the station before it is served. Without this, closing would be
      // refused with ORDER_HAS_UNDELIVERED.
      await waiter.call(`PATCH /station/items/${line.id}/ready`)
      await waiter.call(`PATCH /sessions/items/${line.id}/served`)
    }
  }
  const add = async (more: object[]) => {
    await waiter.call(`POST /sessions/${id}/order`, { lines: more })
    await serve()
  }
  await add(lines)

  /** `post('close', { method: 'card' })` */
  const post = <Data = unknown>(path: string, body: object = {}, headers?: HeadersInit) =>
    waiter.call<Data>(`POST /sessions/${id}/${path}`, body, headers)
  const patch = <Data = unknown>(path: string, body: object = {}, headers?: HeadersInit) =>
    waiter.call<Data>(`PATCH /sessions/${id}/${path}`, body, headers)
  // For payments that go through. Tests that expect a refusal use patch, which shows the error.
  const close = async (body: object) =>
    (await patch<{ receipts: ReceiptSummary[] }>('close', body)).data.receipts
  /** Puts each line, by its place in the order, on a bill. */
  const split = async (...billNos: number[]) => {
    // The highest number says how many bills to add. A second call adds as many again, and the
    // extra ones stay empty.
    for (let bills = 0; bills < Math.max(...billNos); bills++) await post('bills')
    const { items } = await order()
    for (const [index, billNo] of billNos.entries()) {
      await waiter.call(`PATCH /sessions/items/${items[index]?.id}/assign`, { billNo })
    }
  }
  // What reached the printer, which may differ from the summaries the calls return.
  const receipts = async () => (await waiter.simulate('/printer/receipts')) as Receipt[]
  // The waiter's own call, simulate and world come along, so a test can open a second browser on
  // the same world.
  return { ...waiter, id, order, add, post, patch, close, split, receipts }
}

test('a receipt comes out once, however often it is asked for', async () => {
  const { post, close, receipts, add } = await party()
  const key = { 'Idempotency-Key': 'receipt' }
  // Two requests at once, one of them without a key, so the key alone can't be what keeps the
  // receipt single.
  await Promise.all([
    post('issue-receipt', { method: 'card' }, key),
    post('issue-receipt', { method: 'card' }),
  ])
  await post('issue-receipt', { method: 'card' }, key)
  expect(await receipts()).toMatchObject([{ total: 194 }])

  // A dish ordered after the receipt isn't on it, so it needs a second paper.
  await add([{ menuItemId: 'sernik-krakowski', qty: 1 }])
  const papers = await close({ method: 'card' })
  // Closing hands back both papers, but prints only the one for 21.25; the printer's list below
  // shows 194 just once.
  expect(papers.map(({ total }) => total)).toEqual([194, 21.25])
  expect((await receipts()).map(({ total }) => total)).toEqual([194, 21.25])
})

test('money is taken once, whoever presses the button', async () => {
  const { patch, receipts, order } = await party()
  const answers = await Promise.all([
    patch('close', { method: 'cash' }),
    patch('close', { method: 'card' }),
  ])
  // The first request closes the session, so the second no longer finds it open.
  expect(answers.map(({ error }) => error)).toEqual([null, 'ORDER_NOT_OPEN'])
  expect(await receipts()).toHaveLength(1)
  expect(await order()).toMatchObject({ status: 'closed' })
})

test('the bills add up to the table, to the cent, whatever is split off and taken off', async () => {
  const { post, call, order, split, patch, simulate } = await party()
  // The charge is set before anything is paid. It shows in the amounts paid at the end, not in the
  // totals of lines and bills.
  await simulate('/charges', { serviceChargePct: 12.5 })
  await post('promo-code', { code: 'pierogi20' })
  const [pierogi] = (await order()).items
  await call(`PATCH /sessions/items/${pierogi?.id}/split-line`, { qty: 1 })
  const whole = await order()
  // The code takes 20% off the pierogi: 96 becomes 76.80. Splitting off one piece gives 51.20 for
  // two and 25.60 for one, with the new line right behind the old one.
  expect(whole.items.map(lineValue)).toEqual([51.2, 25.6, 42, 38, 18])

  // Bill 1 gets 51.20 + 38, bill 2 gets 25.60, and bill 3 gets 42 + 18.
  await split(1, 2, 3, 1, 3)
  await post('coupon', { code: '111111', billNo: 2 })
  await post('coupon', { code: '123456', billNo: 3 })
  const parts = await order()
  const bills = listedBills(parts)
  // The coupons take 2.56 off bill 2 and 15 off bill 3; bill 1 stays at 89.20.
  expect(bills.map(({ total }) => total)).toEqual([89.2, 23.04, 45])
  expect(sumMoney(bills.map(({ total }) => total))).toBe(amountDue(parts.items))
  const paid = []
  for (const { billNo } of bills) {
    const body = { billNo, method: 'card' }
    paid.push((await patch<{ receipt: ReceiptSummary }>('close-bill', body)).data.receipt.total)
  }
  // Each bill with 12.5% on top: 89.20 becomes 100.35, 23.04 becomes 25.92, and 45 becomes 50.625,
  // rounded to 50.63.
  expect(paid).toEqual([100.35, 25.92, 50.63])
  // The three bills without the charge: 89.20 + 23.04 + 45.
  expect(await order()).toMatchObject({ status: 'closed', orderTotal: 157.24 })
})

// Each row holds the title, the dishes ordered on top of the dinner, the call, its body and the
// expected refusal. Cash of 194 is the whole amount, which leaves nothing for the other half of a
// mixed payment, and bill 4 doesn't exist because nothing was split.
test.each([
  ['nothing is served yet', [{ menuItemId: 'cola', qty: 1 }], 'close', {}, 'ORDER_HAS_UNDELIVERED'],
  ['nobody says how they pay', [], 'close', {}, 'PAY_HOW_FIRST'],
  [
    'cash covers a mixed payment',
    [],
    'close',
    { method: 'mixed', cashAmount: 194 },
    'MIXED_AMOUNT_INVALID',
  ],
  ['the bill is nobody’s', [], 'close-bill', { billNo: 4, method: 'card' }, 'NOT_FOUND'],
])('no money is taken while %s', async (_, more, path, body, refusal) => {
  const { patch, post, receipts, order } = await party()
  // Ordered without serving, unlike add, so the cola is still on its way.
  if (more.length) await post('order', { lines: more })
  expect(await patch(path, body)).toMatchObject({ error: refusal })
  // A refusal must leave no trace: no paper and no line marked as paid.
  expect(await receipts()).toEqual([])
  expect((await order()).items.some(({ paidAt }) => paidAt)).toBe(false)
})

/** What the day's tips grow by when a party that promised 7 zł pays. */
async function tipsOf(payment: object, billNos: number[] = []) {
  const { simulate, split, close, world } = await party()
  // The manager shares the waiter's world; a browser of its own would show other figures.
  const office = openBrowser({ world })
  await office.signIn('manager')
  const tips = async () =>
    (await office.call<{ tipsToday: number }>('GET /stats/live')).data.tipsToday
  // Only the growth counts, so tips the day already had don't matter.
  const before = await tips()
  if (billNos.length) await split(...billNos)
  await simulate('/guest/bill', { table: '1', tip: 7 })
  await close(payment)
  return sumMoney([await tips(), -before])
}

test('a tip is taken once, as the waiter says or else as the guest promised', async () => {
  // Nobody names a tip here, so the promised 7 is taken.
  expect(await tipsOf({ method: 'cash' })).toBe(7)
  // The waiter's 0 is an answer too and replaces the promise.
  expect(await tipsOf({ method: 'card', tipAmount: 0 })).toBe(0)
  // Three bills are closed at once, yet the tip is 7 and not 21.
  expect(await tipsOf({ method: 'card' }, [1, 2, 3, 1])).toBe(7)
})

test('everybody has to have a bill before all bills are closed at once', async () => {
  const { split, patch, close } = await party()
  // Three numbers for four lines leave the coffee without a bill.
  await split(1, 2, 2)
  expect(await patch('close', { method: 'card' })).toMatchObject({ error: 'ORDER_UNASSIGNED_HINT' })
  // Adds two more bills, which stay empty and get no receipt. Bill 1 is 96 + 18 and bill 2 is 42 +
  // 38.
  await split(1, 2, 2, 1)
  const receipts = await close({ method: 'card' })
  expect(receipts.map(({ label, total }) => [label, total])).toEqual([
    ['Paragon 1047 · Rachunek 1', 114],
    ['Paragon 1048 · Rachunek 2', 80],
  ])
})

test('a guest confirms a BLIK payment once, and money that comes late is not taken', async () => {
  const { post, call, simulate, order, receipts, patch } = await party()
  const status = async (paymentId: string) =>
    (await call<{ status: string }>(`GET /sessions/payments/${paymentId}`)).data.status
  const blik = async (code: string) =>
    (await post<{ paymentId: string }>('blik', { code, tipAmount: 10 })).data.paymentId

  // The last digit decides what the guest does: 9 refuses, 0 stays silent, and 6 confirms.
  const refused = await blik('123459')
  // While the bank is waiting, the same lines can't be paid in cash.
  expect(await patch('close', { method: 'cash' })).toMatchObject({ error: 'PAY_BLIK_WAITING' })
  await vi.advanceTimersByTimeAsync(4000)
  expect(await status(refused)).toBe('failed')

  const silent = await blik('123450')
  // Exactly the time after which an unanswered payment lapses.
  await vi.advanceTimersByTimeAsync(60_000)
  // The money comes after the lapse, so the payment stays failed and no receipt is issued.
  expect(await simulate('/bank/settle')).toMatchObject({ status: 'failed' })
  expect(await status(silent)).toBe('failed')
  expect(await receipts()).toEqual([])

  const confirmed = await blik('123456')
  await vi.advanceTimersByTimeAsync(4000)
  // A second confirmation finds the payment settled. The single receipt below shows that nothing
  // was paid twice.
  await simulate('/bank/settle')
  expect(await status(confirmed)).toBe('settled')
  // The tip of 10 isn't part of the receipt's total.
  expect(await receipts()).toMatchObject([{ total: 194 }])
  expect((await order()).items.every(({ paidAt }) => paidAt)).toBe(true)
  // BLIK pays the lines but leaves the session open. Closing it needs no method now, as nothing is
  // left to pay.
  expect(await patch('close')).toMatchObject({ data: { receipts: [] } })
})

test('one guest goes to another table with what they have to pay', async () => {
  const { split, post, patch, call, order } = await party()
  // Bill 1 is 96 + 42 = 138, bill 2 is 38 + 18 = 56.
  await split(1, 1, 2, 2)
  const toTableId = 'taras-T2'
  await patch('close-bill', { billNo: 1, method: 'cash' })
  // Bill 1 is paid already, so the old table closes as soon as bill 2 leaves it.
  expect((await post('move-seat', { billNo: 2, toTableId })).data).toEqual({ sourceClosed: true })
  expect(await order()).toMatchObject({ status: 'closed', orderTotal: 138 })
  // Opening a table where a party sits gives that party's session, which is how the test finds the
  // moved guest.
  const { id } = (await call<{ id: string }>('POST /sessions/open', { tableId: toTableId })).data
  const moved = (await call<SessionOrder>(`GET /sessions/${id}/order`)).data
  // The moved lines no longer belong to a bill: the new table starts with an order that isn't
  // split.
  expect(moved).toMatchObject({ splitCount: 0, orderTotal: 56 })
})

test('staff discounts spare alcohol and what is cheaper already', async () => {
  const { post, order, call, id } = await party()
  const { items } = await order()
  const halfOff = (place: number, qty?: number) =>
    post('staff-discount', { promotionId: 'na-przeprosiny', orderItemId: items[place]?.id, qty })
  // Half of two pieces at 32 each; the third piece stays at full price, but the line now counts as
  // discounted.
  expect((await halfOff(0, 2)).data).toEqual({ discount: 32 })
  expect(await halfOff(0)).toMatchObject({ error: 'STAFFDISC_NONE_NOW' })
  // The beer is found and has no discount yet, but the rule gives nothing for it.
  expect(await halfOff(2)).toMatchObject({ error: 'COUPON_NOTHING_TO_DISCOUNT' })
  // Ten percent of the burger and the coffee, 42 + 18. The pierogi have a staff discount already
  // and the beer is left out.
  expect((await post('staff-discount', { promotionId: 'staly-gosc' })).data).toEqual({
    discount: 6,
  })

  await call(`DELETE /sessions/${id}/staff-discount/${items[0]?.id}`)
  // Only the pierogi go back to full price; the discount on the whole order stays on the other two
  // lines.
  expect((await order()).items.map(({ discountMinor }) => discountMinor)).toEqual([0, 420, 0, 180])
})

test('a sale stands when its receipt can’t be printed, and the paper comes later', async () => {
  const { simulate, close, receipts } = await party()
  await simulate('/printer/fail')
  // Closing succeeds with its receipt although the printer is down.
  expect(await close({ method: 'cash' })).toHaveLength(1)
  expect((await receipts()).at(-1)).toMatchObject({ total: 194, status: 'waiting' })
  await simulate('/printer/recover')
  // The waiting receipt is printed without being asked for again.
  expect((await receipts()).at(-1)).toMatchObject({ total: 194, status: 'printed' })
})

test('a receipt says what was sold, by whom, where and how it was paid', async () => {
  const { split, patch, close, receipts } = await party()
  await split(1, 1, 2, 2)
  // Of the 56 on this bill, 20 is paid in cash and the rest another way.
  await patch('close-bill', { billNo: 2, method: 'mixed', cashAmount: 20 })
  await close({ method: 'card' })
  // Receipts come in the order of payment, so bill 2 stands first.
  const [drinks, dishes] = await receipts()
  // The printer's record calls a mixed payment 'cash' and keeps the cash part beside it.
  expect(drinks).toMatchObject({
    source: 'table',
    tableLabel: '1',
    billNo: 2,
    splitCount: 2,
    issuedByName: 'Kasia',
    paidMethod: 'cash',
    cash: 20,
    items: [
      { name: 'Piwo pszeniczne', qty: 2, vatCode: 'A' },
      { name: 'Flat white', qty: 1, vatCode: 'B', discount: 0 },
    ],
  })
  expect(dishes).toMatchObject({ billNo: 1, paidMethod: 'card', cash: 0 })
})

test('whoever looks an order up reads how its guests paid, not what the printer calls it', async () => {
  const { world, id, split, patch, close } = await party()
  await split(1, 1, 2, 2)
  // One mixed and one BLIK payment: the two methods whose names differ between the lists below.
  await patch('close-bill', { billNo: 2, method: 'mixed', cashAmount: 20 })
  await close({ method: 'blik' })
  const manager = openBrowser({ world })
  await manager.signIn('manager')
  const { data } = await manager.call<OrderLookupRecord>(`GET /order-lookup/${id}`)
  // Sorted, because the order of the receipts isn't what is tested.
  expect(data.receipts.map(({ method }) => method).sort()).toEqual(['blik', 'mixed'])
  const list = await manager.call<FiscalReceipt[]>('GET /fiscal/receipts?limit=2')
  // The fiscal list has 'card' where the lookup says 'blik', while 'mixed' reads the same in both.
  expect(list.data.map(({ paidMethod }) => paidMethod).sort()).toEqual(['card', 'mixed'])
})
