/*
 * Drives the fiscal endpoints as signed-in people would, from receipts and corrections to printer
 * faults, the drawer and the cash report. A test signs in through `open`, and passes on a world
 * when two people must see the same data. The simulate calls put the printer or the venue into a
 * state first, and the requests after them are what is checked. Many expectations rest on receipts
 * that a world begins with, such as 1036 and 1047, so a change to those shows up here.
 */
import { expect, test } from 'vitest'
import type { CashClose, CashReconciliation, CashReport } from '../../src/fiscal/cash/records.ts'
import type {
  CorrectableReceipt,
  CorrectionRegister,
  ReceiptCorrection,
} from '../../src/fiscal/corrections/records.ts'
import type { FiscalReceipt, FiscalPrinterStatus } from '../../src/fiscal/records.ts'
import type { FiscalReceiptSpec } from '../../src/fiscal/receipts/records.ts'
import type { FiscalReportCheck, FiscalTotals } from '../../src/fiscal/reports/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

/**
 * Without a world none is passed on to openBrowser; with one, a second person joins the data of
 * the first. `receipt` fetches the list anew on every call, so a test can ask again after a
 * change, and turns the number that people read into the record whose id the paths need.
 */
async function open(name = 'manager', world?: string) {
  const browser = openBrowser(world ? { world } : {})
  await browser.signIn(name)
  const get = async <Data>(path: string) => (await browser.call<Data>(`GET ${path}`)).data
  const receipt = async (number: number) => {
    const list = await get<FiscalReceipt[]>('/fiscal/receipts?limit=100')
    const found = list.find((one) => one.number === number)
    // Stops the test at the missing receipt itself, not at some later comparison with undefined.
    if (!found) throw new Error(`No receipt ${number}`)
    return found
  }
  return { ...browser, get, receipt }
}

/**
 * A base to spread over. Its empty lines would be refused by the server, so a test has to put in
 * its own.
 */
const wholeCorrection: ReceiptCorrection = {
  kind: 'return',
  lines: [],
  reason: 'Zimna zupa',
  refundMethod: 'cash',
  protocolSigned: false,
  stockBack: false,
}

test('printer, receipts and cash report agree on the day, to the grosz', async () => {
  const { get } = await open()
  const report = await get<CashReport>('/cash-report')
  const totals = await get<FiscalTotals>('/fiscal/device/totals')
  expect(totals.printer.total).toBe(report.totals.amount)
  expect(totals.difference).toBe(0)
  // A method may be absent from byMethod, and then counts as 0.
  const { cash = { amount: 0 }, card = { amount: 0 } } = report.totals.byMethod
  // Adding decimals can leave a tiny remainder, as 0.1 + 0.2 does, so this sum is compared to 5
  // places while the totals above must be equal.
  expect(cash.amount + card.amount).toBeCloseTo(report.totals.amount, 5)
  // The drawer holds 300 more than the report expects, since its count starts from the float and
  // the report's doesn't.
  expect(await get('/fiscal/device/cash')).toEqual({ cash: 300 + report.totals.cashExpected })
})

test('receipts: a company of yesterday, a split bill, a bar stool', async () => {
  const { get, receipt } = await open('waiter')
  const withNip = await get<FiscalReceipt[]>('/fiscal/receipts?limit=100&nip=1')
  // This fixes the order as well, on which `withNip[1]` below relies.
  expect(withNip.map(({ buyerNip }) => buyerNip)).toEqual(['9876543210', '1234567819'])
  expect(await receipt(1039)).toMatchObject({ tableLabel: '6', billNo: 2, splitCount: 2 })
  expect(await receipt(1040)).toMatchObject({ objectType: 'bar', paidMethod: 'cash' })
  const spec = await get<FiscalReceiptSpec>(`/fiscal/receipts/${withNip[1]?.id}/spec`)
  expect(spec).toMatchObject({ buyerNip: '1234567819', issuedByName: 'Kasia', canCopy: true })
  const [rate] = spec.vatBreakdown
  // The fallbacks are chosen to disagree: without a rate this compares 0 with -1 and fails, where
  // three zeros would pass.
  expect((rate?.net ?? 0) + (rate?.vat ?? 0)).toBeCloseTo(rate?.gross ?? -1, 5)
})

test('what is given back is paid once, taken from drawer and report, and can’t be given again', async () => {
  const { get, call, receipt } = await open()
  const before = await get<CashReport>('/cash-report')
  const { cash } = await get<{ cash: number }>('/fiscal/device/cash')
  const { id } = await receipt(1036)
  const { lines } = await get<CorrectableReceipt>(`/fiscal/receipts/${id}/correctable`)
  const [soup] = lines
  // All pieces of one line are given back, so nothing of it remains for the last attempt below.
  const body = {
    ...wholeCorrection,
    lines: [{ receiptItemId: soup?.receiptItemId, qty: soup?.qty }],
  }
  // The same key on all three calls marks them as one request sent again, as after a lost answer.
  const key = { 'Idempotency-Key': 'back' }
  const path = `POST /fiscal/receipts/${id}/corrections`
  const answers = [
    await call(path, body, key),
    await call(path, body, key),
    await call(path, body, key),
  ]
  // A set of the serialised answers has a single member only when all three are alike. The repeats
  // also say that cash was paid out, though it left the drawer once.
  expect(new Set(answers.map(({ data }) => JSON.stringify(data)))).toEqual(
    new Set(['{"cashPaidOut":true}']),
  )
  const value = (soup?.valueGrosze ?? 0) / 100
  expect(await receipt(1036)).toMatchObject({ correctedGrosze: soup?.valueGrosze })
  // Lower by the value once, not three times.
  expect(await get('/fiscal/device/cash')).toEqual({ cash: cash - value })
  const after = await get<CashReport>('/cash-report')
  expect(after.refundedCash).toBe(value)
  expect(after.totals.cashExpected).toBeCloseTo(before.totals.cashExpected - value, 5)
  // Without the key this is a new request, and it meets a line with 0 remaining.
  expect(await call(path, body)).toMatchObject({ status: 409, error: 'CORRECTION_TOO_MUCH' })

  const register = await get<CorrectionRegister>('/fiscal/corrections')
  // soldByName is taken from the receipt, so it names the person who sold and not the manager who
  // gave the money back.
  expect(register).toMatchObject({
    count: 1,
    rows: [{ soldByName: 'Kasia', reason: 'Zimna zupa' }],
  })
})

// Each fault is paired with the one status flag that has to show it.
test.each([
  ['FISCAL_ERR_PAPER', { paperOut: true }],
  ['FISCAL_ERR_MECHANISM', { mechanismError: true }],
  ['FISCAL_ERR_NO_REPLY', { busy: true }],
])('%s: the printer says so, and nothing is printed', async (errorKey, status) => {
  const { get, call, simulate, receipt } = await open('manager')
  await simulate('/printer/fail', { errorKey })
  // inSync stays true because the failed receipt never reached paper, so the printer has nothing
  // that the register doesn't know.
  expect(await get<FiscalPrinterStatus>('/fiscal/device')).toMatchObject({ status, inSync: true })
  const { id, status: state } = await receipt(1047)
  expect(state).toBe('error')
  // Printing again, copying and reporting all need a working printer, so each is refused with the
  // label of the fault.
  for (const path of [`receipts/${id}/retry`, 'device/copy-last', 'device/daily-report']) {
    expect(await call(`POST /fiscal/${path}`)).toMatchObject({ status: 409, error: errorKey })
  }
  // Receipt 1047 over 76 is in the register but not in the printer, which is therefore 76 short.
  expect((await get<FiscalTotals>('/fiscal/device/totals')).difference).toBe(-76)
  await simulate('/printer/recover', { byHand: true })
  // The first retry really prints, so nothing is adopted. The second finds the receipt already
  // printed and must not print it twice.
  expect((await call(`POST /fiscal/receipts/${id}/retry`)).data).toEqual({ adopted: false })
  expect((await call(`POST /fiscal/receipts/${id}/retry`)).data).toEqual({ adopted: true })
  expect((await get<FiscalTotals>('/fiscal/device/totals')).difference).toBe(0)
})

test('a receipt that came out without anybody hearing of it isn’t printed again', async () => {
  const { get, call, simulate, receipt } = await open('waiter')
  await simulate('/printer/fail', { errorKey: 'FISCAL_ERR_UNCONFIRMED' })
  // The paper shows 76 while the register still has no number for it, and inSync reports that gap.
  expect(await get('/fiscal/device')).toMatchObject({ inSync: false, lastReceipt: { total: 76 } })
  const { id, receiptNo } = await receipt(1047)
  expect(receiptNo).toBeNull()
  // Adopting takes over the number already on paper, 2211, which the receipt and the printer then
  // agree on.
  expect((await call(`POST /fiscal/receipts/${id}/retry`)).data).toEqual({ adopted: true })
  expect(await receipt(1047)).toMatchObject({ status: 'ok', receiptNo: '2211' })
  expect(await get('/fiscal/device')).toMatchObject({
    inSync: true,
    lastReceipt: { printNo: 2211 },
  })
})

// Only a brand that matches the base path gets an answer. 'posnet_emu' isn't the same as 'posnet',
// so it is refused even there.
test.each([
  ['posnet', '/fiscal/device', 409, 'FISCAL_DEVICE_NOT_INSPECTABLE'],
  ['posnet', '/fiscal/posnet', 200, null],
  ['posnet_emu', '/fiscal/posnet', 409, 'FISCAL_DEVICE_NOT_INSPECTABLE'],
  ['novitus', '/fiscal/device', 200, null],
])('a %s printer is asked at %s: %i %s', async (brand, base, status, error) => {
  const { call, simulate } = await open('manager')
  await simulate('/printer/family', { brand })
  // All these readings share the check of the family, so they have to succeed or fail together.
  for (const path of ['', '/totals', '/report-check', '/cash', '/drawer/log']) {
    expect(await call(`GET ${base}${path}`)).toMatchObject({ status, error })
  }
  await simulate('/printer/fail', { errorKey: 'FISCAL_ERR_OFFLINE' })
  // The brand is checked before the fault. A printer asked at the wrong path keeps its first error
  // when it goes offline, and only a matching one becomes unreachable.
  const offline = error ?? 'FISCAL_DEVICE_UNREACHABLE'
  expect(await call(`GET ${base}`)).toMatchObject({ status: 409, error: offline })
})

test('the daily report waits for the end of the working day, however long the doors may be open', async () => {
  const { get, simulate } = await open()
  // The doors stay open throughout the test, so the change from true to false below can only come
  // from the working day.
  await simulate('/hours', { status: 'open' })
  const check = () => get<FiscalReportCheck>('/fiscal/device/report-check')
  expect(await check()).toMatchObject({ open: true })
  await simulate('/day', { open: false })
  expect(await check()).toMatchObject({ open: false })
})

test('the daily report closes the day of sales once', async () => {
  const { get, call } = await open()
  expect(await get<FiscalReportCheck>('/fiscal/device/report-check')).toMatchObject({ sales: true })
  expect(await call('POST /fiscal/device/daily-report')).toMatchObject({ error: null })
  expect(await get<FiscalReportCheck>('/fiscal/device/report-check')).toMatchObject({
    sales: false,
  })
  // The report starts the printer's totals again from 0, and with no sales since then both a
  // second daily report and a shift report are refused, each under its own label.
  expect(await get('/fiscal/device/totals')).toMatchObject({ printer: { total: 0, receipts: 0 } })
  expect(await call('POST /fiscal/device/daily-report')).toMatchObject({
    error: 'FISCAL_DEVICE_REPORT_ALREADY_DONE',
  })
  expect(await call('POST /fiscal/device/reports/shift')).toMatchObject({
    error: 'FISCAL_DEVICE_NOTHING_TO_REPORT',
  })
})

// The middle value is the change expected in the drawer. It is 0 for every refused movement, which
// proves that a refusal moves nothing.
test.each([
  [{ direction: 'in', amount: 50 }, 50, null],
  [{ direction: 'out', amount: 20.5 }, -20.5, null],
  [{ direction: 'out', amount: 100_000 }, 0, 'FISCAL_CASH_TOO_MUCH'],
  [{ direction: 'out', amount: 0 }, 0, 'FISCAL_CASH_AMOUNT'],
  [{ direction: 'in', all: true }, 0, 'FISCAL_CASH_ALL_OUT_ONLY'],
])('cash %j changes the drawer by %d: %s', async (movement, change, error) => {
  const { get, call } = await open()
  const { cash } = await get<{ cash: number }>('/fiscal/device/cash')
  expect(await call('POST /fiscal/device/cash', movement)).toMatchObject({ error })
  expect((await get<{ cash: number }>('/fiscal/device/cash')).cash).toBeCloseTo(cash + change, 5)
})

test('a waiter counts the cash they took, and the report says what is missing and why', async () => {
  const waiter = await open('waiter')
  // Only above 0 does the shortage of 5 below leave a sensible count to hand in.
  const { totals, reconciliations } = await waiter.get<CashClose>('/cash-report/me')
  expect(totals.cashExpected).toBeGreaterThan(0)
  expect(reconciliations).toEqual([])
  const body = { countedCash: totals.cashExpected - 5, note: ' Wydałam za dużo ' }
  // The note is sent with spaces around it, and the manager's report below must show it trimmed.
  const close = await waiter.call<CashReconciliation>('POST /cash-report/close', body)
  expect(close.data).toMatchObject({ difference: -5, expectedCash: totals.cashExpected })

  // The waiter's world is passed on, or the manager wouldn't find the count that was just handed
  // in.
  const manager = await open('manager', waiter.world)
  const report = await manager.get<CashReport>('/cash-report')
  expect(report.reconciliations).toMatchObject([
    { name: 'Kasia', difference: -5, note: 'Wydałam za dużo' },
  ])
  // Handing in a count leaves the expected totals as they were; the missing 5 stands only in the
  // reconciliation.
  expect((await waiter.get<CashClose>('/cash-report/me')).totals).toEqual(totals)
})

test.each([
  'GET /cash-report',
  'GET /fiscal/corrections',
  'GET /fiscal/device/cash',
  'POST /fiscal/device/daily-report',
  'POST /fiscal/receipts/receipt-1036/corrections',
])('a waiter may not: %s', async (request) => {
  // An empty body will do, since the answer has to be 403 whatever is sent.
  const { call } = await open('waiter')
  expect(await call(request, {})).toMatchObject({ status: 403 })
})

test('a logo fits its size, and a fiscal printer keeps its looks until the day is closed', async () => {
  const { call, simulate, get } = await open()
  // Each row takes whole bytes, so 10 dots need 2 and two rows need 4, as given. A height of 3
  // would need 6, which is why that one is refused.
  const logo = { width: 10, height: 2, data: Buffer.from([0x80, 0x40, 0, 0]).toString('base64') }
  expect(await call('POST /fiscal/device/logo', { ...logo, height: 3 })).toMatchObject({
    error: 'FISCAL_LOGO_SIZE',
  })
  await call('POST /fiscal/device/logo', logo)
  expect(await get('/fiscal/device/graphics')).toEqual({ logo, footer: null })
  // The logo above went in freely; once the printer is in fiscal mode, the same kind of change
  // needs a daily report first.
  await simulate('/printer/family', { fiscal: true })
  const removal = () => call('DELETE /fiscal/device/logo')
  expect(await removal()).toMatchObject({ error: 'FISCAL_DEVICE_DAILY_REPORT_FIRST' })
  await call('POST /fiscal/device/daily-report')
  expect(await removal()).toMatchObject({ error: null })
})

// The last value is the whole answer to the cancelling: it mentions the drawer only when cash
// should have come out and didn't.
test.each([
  ['cash', 'FISCAL_ERR_OFFLINE', { refundDrawerNotMoved: true }],
  ['cash', undefined, {}],
  ['card', undefined, {}],
])(
  'an order paid by %s is cancelled, printer %s: its money is off the report',
  async (method, errorKey, told) => {
    const { get, call, simulate } = await open()
    const before = await get<CashReport>('/cash-report')
    const order = { lines: [{ menuItemId: 'margherita', qty: 1 }], serveMode: 'togo' }
    // The price is asked for first because the sale has to state the total it expects.
    const { total } = (await call<{ total: number }>('POST /counter/quote', order)).data
    const body = { ...order, paidMethod: method, expectedTotal: total }
    const sale = await call<{ sessionId: string }>('POST /counter/sale', body)
    // The fault is set after the sale, so that only the refund meets the silent printer.
    if (errorKey) await simulate('/printer/fail', { errorKey })
    const cancelled = { status: 'cancelled', reason: 'Pomyłka' }
    const path = `PATCH /takeout/${sale.data.sessionId}/status`
    // With the printer offline payOut gives false, yet the correction is booked, so the report
    // below still counts the money as returned.
    expect((await call(path, cancelled)).data).toEqual(told)
    const { refundedCash, refundedCashless, totals } = await get<CashReport>('/cash-report')
    const back = method === 'cash' ? refundedCash : refundedCashless
    expect(back).toBe(total)
    // The sale added to the expected cash and the refund took the same off again. A card payment
    // leaves it alone from the start.
    expect(totals.cashExpected).toBe(before.totals.cashExpected)
  },
)
