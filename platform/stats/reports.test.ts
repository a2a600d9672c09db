/*
 * Checks the statistics endpoints from the outside: a test signs in one or more accounts, reads a
 * report, usually changes something over the API and reads the report again. The demo world
 * already holds sales, losses and tips, so such tests expect a difference from a first reading and
 * not a fixed amount. Others ask two endpoints about the same days and demand the same figures of
 * both. The date is frozen throughout, which keeps relative periods and the literal days of March
 * 2027 in step.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CashReport } from '../../src/fiscal/cash/records.ts'
import type { TableState } from '../../src/floor/records.ts'
import type { ScheduleTimesheet } from '../../src/roster/attendance/records.ts'
import type {
  BuffetStatsReport,
  DiscountsReport,
  LaborReport,
  PaymentMixReport,
  PrepReconciliation,
  SalesReport,
  StatsTargets,
  VarianceReport,
} from '../../src/stats/records.ts'
import type { StockProduct } from '../../src/stock/records.ts'
import type { WriteoffReport } from '../../src/stock/losses/records.ts'
import type { SessionOrder } from '../../src/waiter/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

// The last evening of a month, so that 31 days are that month.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-31T18:00:00Z') }))
// Only Date was replaced, so real timers go on running while calls are awaited; without this line
// the frozen date would outlive its test.
afterEach(() => vi.useRealTimers())

/**
 * Colleagues get browsers on the owner's world, which is why a change by one person shows up in a
 * report read by another. `get` asks as the owner and returns only the data of a reply, so a test
 * that cares about an error has to use `call`.
 */
async function office() {
  const owner = openBrowser()
  const colleague = async (account: string) => {
    const person = openBrowser({ world: owner.world })
    await person.signIn(account)
    return person
  }
  await owner.signIn('owner')
  const get = async <Data>(path: string) => (await owner.call<Data>(`GET ${path}`)).data
  return { owner, colleague, get }
}

/**
 * Paths that owners may read and managers may not. The buffet's report is absent because managers
 * read it as well, and the first test asks for it separately.
 */
const reports = [
  '/stats/variance',
  '/stats/labor',
  '/stats/discounts',
  '/stats/payment-mix',
  '/stats/prep-reconciliation',
  '/stats/targets',
  '/waiter/stats',
  '/ai/usage/venue',
]

test('the owner reads every report, and managers only that of the buffet', async () => {
  const { owner, colleague } = await office()
  const [manager, waiter] = [await colleague('manager'), await colleague('waiter')]
  for (const path of reports) {
    // All three ask at the same time, but Promise.all keeps the order of the callers, so the
    // errors line up as owner, manager, waiter.
    const replies = [owner, manager, waiter].map((who) => who.call(`GET ${path}`))
    const errors = (await Promise.all(replies)).map(({ error }) => error)
    expect(errors, path).toEqual([null, 'FORBIDDEN', 'FORBIDDEN'])
  }
  await owner.simulate('/day', { open: false })
  expect((await manager.call('GET /buffet/stats')).error).toBe(null)
  expect((await waiter.call('GET /buffet/stats')).error).toBe('FORBIDDEN')
})

test('a new venue has nothing to tell, and says so with zeros and empty lists', async () => {
  const owner = openBrowser()
  const person = { firstName: 'Ola', gender: 'female', email: 'opening@demo.pl' }
  await owner.call('POST /auth/register', { ...person, password: 'morenta1' })
  await owner.call('POST /invite/new-owner/accept')
  await owner.signIn('opening')
  // Flattens a report to its leaves. Objects and arrays are walked through, anything else is a
  // leaf, null included: { a: 0, b: [{ c: 2 }] } gives [0, 2], and an empty list gives nothing.
  const figures = (value: unknown): unknown[] =>
    typeof value === 'object' && value ? Object.values(value).flatMap(figures) : [value]
  // Targets are left out because unset limits are null, which would be a leaf other than 0.
  for (const path of ['/buffet/stats', ...reports].filter((one) => one !== '/stats/targets')) {
    const { data } = await owner.call<object>(`GET ${path}`)
    // These two fields hold words that say how amounts are meant, so they go before the leaves are
    // compared; flags and the currency go in the next step.
    const { priceBasis: _, vatStatus: __, ...report } = data as Record<string, unknown>
    const told = figures(report).filter((one) => typeof one !== 'boolean' && one !== 'zł')
    // With any leaves left, 0 has to be their only value. A report made of empty lists has no
    // leaves and is compared with an empty set.
    expect(new Set(told), path).toEqual(told.length ? new Set([0]) : new Set())
  }
})

test('a dish that leaves the menu takes nothing out of the past', async () => {
  const { owner, get } = await office()
  // The sales report looks up each sold dish by its id, so a deleted dish must remain findable for
  // the days on which it was sold.
  const net = async () => (await get<SalesReport>('/stats/sales?days=30&basis=net')).totals
  const before = await net()
  expect((await owner.call('DELETE /menu/items/ipa')).error).toBeNull()
  expect(await net()).toEqual(before)
})

test('labour is what the timesheet of the same days says', async () => {
  const { get } = await office()
  const { staff } = await get<LaborReport>('/stats/labor?days=31')
  const { people } = await get<ScheduleTimesheet>('/schedule/timesheet?month=2027-03')
  const sheet = people.map(({ userId, fact, absences }) => {
    // The timesheet splits overtime into two kinds and the labour report gives one number, so the
    // two are added before comparing.
    return { userId, minutes: fact.minutes, overtime: fact.ot50 + fact.ot100, absences }
  })
  const told = staff.map(({ userId, hours, overtimeMinutes: overtime, absences }) => {
    // The report tells hours and the timesheet minutes. Rounding removes what the fraction leaves
    // behind: 7.75 hours are 465 minutes again.
    return { userId, minutes: Math.round(hours * 60), overtime, absences }
  })
  // arrayContaining ignores the order but would also accept extra people in the report; the equal
  // length rules those out.
  expect(told).toHaveLength(sheet.length)
  expect(told).toEqual(expect.arrayContaining(sheet))
})

test.each(['owner', 'founder'])('%s finds figures that a restaurant can have', async (account) => {
  const owner = openBrowser()
  await owner.signIn(account)
  const { data } = await owner.call<LaborReport>('GET /stats/labor?days=90')
  const { staff, laborPct, primeCost, operating } = data
  // About 12.86 weeks, so the limit of 48 hours a week is reached at roughly 617 hours in the
  // whole period.
  const weeks = 90 / 7
  expect(Math.max(...staff.map(({ hours }) => hours / weeks))).toBeLessThan(48)
  // Both bounds are exclusive. An undefined figure becomes 0 and so fails, as each range used
  // below starts above 0.
  const between = (figure = 0, least: number, most: number) => least < figure && figure < most
  expect(between(laborPct, 25, 35), `labour ${laborPct} %`).toBe(true)
  expect(between(primeCost.pct, 50, 65), `prime cost ${primeCost.pct} %`).toBe(true)
  expect(between(operating?.pct, 5, 40), `result ${operating?.pct} %`).toBe(true)
})

test('a loss written down now stands in the report of losses and in the statistics', async () => {
  const { owner, get } = await office()
  // Demands that both reports agree and then returns the waste, so the agreement is checked before
  // the loss is written down and again after it.
  const losses = async () => {
    const { totals } = await get<WriteoffReport>('/writeoffs/report?days=7')
    const told = (await get<VarianceReport>('/stats/variance?days=7')).losses
    expect([told.wasteCost, told.staffCost]).toEqual([totals.waste.cost, totals.staff.cost])
    return told.wasteCost
  }
  const before = await losses()
  const steak = { targetKind: 'menu_item', targetId: 'stek-z-antrykotu', quantity: 1 }
  const { data } = await owner.call<{ costValue: number }>('POST /writeoffs', {
    ...steak,
    type: 'waste',
    comment: 'Przesmażony',
  })
  // Adding fractions can leave tiny remainders, so the sums are compared to two decimals, within
  // 0.005.
  expect(await losses()).toBeCloseTo(before + data.costValue, 2)
})

// Without a limit nothing rings, two missing units stay below 50, and they exceed 0.5.
test.each([
  [null, false],
  [50, false],
  [0.5, true],
])('with a limit of %s a stocktake that misses goods rings: %s', async (limit, rings) => {
  const { owner, colleague, get } = await office()
  const supply = await colleague('supply')
  await owner.call('PATCH /stats/targets', { varianceThreshold: limit })
  // The spy records calls and still lets the real publish run, so whatever listens to events works
  // as usual.
  const publish = vi.spyOn(worldAt(owner.world).events, 'publish')
  const gin = (await get<StockProduct[]>('/products')).find(({ name }) => name === 'Gin')
  // Two units fewer than the stock says, so the shortage to expect is twice the unit price.
  const countedQty = (gin?.quantity ?? 0) - 2
  const items = [{ kind: 'product', refId: gin?.id, countedQty }]
  const { data: count } = await supply.call<{ id: string }>('POST /stocktake', { items })
  // Read after the count is handed in and before it is approved, so the difference measured below
  // is what the approval adds.
  const before = (await get<VarianceReport>('/stats/variance')).variance
  await owner.call(`POST /stocktake/${count.id}/approve`)
  const { variance } = await get<VarianceReport>('/stats/variance')
  const missing = 2 * (gin?.unitPrice ?? 0)
  expect(variance.shortValue).toBeCloseTo(before.shortValue + missing, 2)
  // The first argument of publish is the type and the second the data; events of other types are
  // dropped here.
  const alarms = publish.mock.calls.filter(([type]) => type === 'stocktake.variance.alert')
  const { shortValue, shortPctOfCogs: pct } = variance
  // The alarm has to carry the same shortage as the report read after the approval, with the names
  // of both the one who counted and the one who approved.
  const alarm = expect.objectContaining({
    shortValue,
    pct,
    byName: 'Zenon',
    approvedByName: 'Olga',
  })
  // Comparing whole lists also proves that the alarm rings once and not twice.
  expect(alarms.map(([, data]) => data)).toEqual(rings ? [alarm] : [])
})

test('what was made and isn’t paid is told of whoever cancelled it, unless its loss is written down', async () => {
  const { colleague, get } = await office()
  const [waiter, cook] = [await colleague('waiter'), await colleague('kitchen')]
  // Returns three figures: the number of cancellations, the value under this waiter's name and the
  // value for which no loss was written down. A waiter who has no row yet counts as 0.
  const lost = async () => {
    const { cancellations } = await get<DiscountsReport>('/stats/discounts?days=1')
    const { count, byWaiter, stockLeftNoWriteoff: left } = cancellations
    const own = byWaiter.find(({ name }) => name === 'Kasia')?.value ?? 0
    return [count, own, left.value]
  }
  const tables = await waiter.call<TableState[]>('GET /sessions/floor?roomId=sala')
  const tableId = tables.data.find(({ label }) => label === '1')?.id
  const { id } = (await waiter.call<{ id: string }>('POST /sessions/open', { tableId })).data
  const lines = ['zurek-na-zakwasie', 'pierogi-ruskie'].map((menuItemId) => ({
    menuItemId,
    qty: 2,
  }))
  const { data: order } = await waiter.call<SessionOrder>(`POST /sessions/${id}/order`, { lines })
  // The ids are told apart by position, so this relies on the reply keeping the order of the
  // lines.
  const [soup, dumplings] = order.items.map((item) => item.id)
  const [count = 0, own = 0, left = 0] = await lost()

  // The kitchen has given the soup a time before the waiter cancels it, and the figures are read
  // only once the kitchen has approved the cancellation.
  await cook.call(`PATCH /station/items/${soup}/eta`, { minutes: 12 })
  const cancel = (item: string | undefined, asWaste: boolean) =>
    waiter.call(`PATCH /station/items/${item}/cancel`, { reason: 'Pomyłka', asWaste })
  await cancel(soup, false)
  await cook.call(`PATCH /station/items/${soup}/cancel-decision`, { approve: true })
  // Two soups at 28 make 56. They were not cancelled as waste, so the value without a write-off
  // grows along with the waiter's own.
  expect(await lost()).toEqual([count + 1, own + 56, left + 56])

  await cook.call(`PATCH /station/items/${dumplings}/ready`)
  await cancel(dumplings, true)
  // The dumplings are worth 64 and were cancelled as waste: the waiter's value grows, while the
  // third figure stays where it was.
  expect(await lost()).toEqual([count + 2, own + 56 + 64, left + 56])

  // The guests have eaten, and the table is cancelled.
  const body = { lines: lines.slice(0, 1) }
  const { data: eaten } = await waiter.call<SessionOrder>(`POST /sessions/${id}/order`, body)
  const last = eaten.items.at(-1)?.id
  await cook.call(`PATCH /station/items/${last}/ready`)
  await waiter.call(`PATCH /sessions/items/${last}/served`)
  await waiter.call(`PATCH /sessions/${id}/cancel`, { reason: 'Wyszli' })
  // The served soup counts as a third cancellation, again worth 56 and without a write-off. The
  // two lines cancelled earlier are not counted a second time.
  expect(await lost()).toEqual([count + 3, own + 56 + 64 + 56, left + 56 + 56])
})

test('a tip belongs to whoever took the money, and not to whoever carried the plates', async () => {
  const { colleague, get } = await office()
  const [waiter, manager] = [await colleague('waiter'), await colleague('manager')]
  const tips = async () => {
    const { staff } = await get<LaborReport>('/stats/labor?days=1')
    // The order of the names is the order of the result; a person missing from the report has tips
    // of 0.
    return ['Kasia', 'Marek'].map((person) => staff.find(({ name }) => name === person)?.tips ?? 0)
  }
  const [kasia = 0, marek = 0] = await tips()
  const tables = await waiter.call<TableState[]>('GET /sessions/floor?roomId=sala')
  const tableId = tables.data.find(({ label }) => label === '1')?.id
  const { id } = (await waiter.call<{ id: string }>('POST /sessions/open', { tableId })).data
  const lines = [{ menuItemId: 'zurek-na-zakwasie', qty: 1 }]
  const { data: order } = await waiter.call<SessionOrder>(`POST /sessions/${id}/order`, { lines })
  const [soup] = order.items
  await manager.call(`PATCH /station/items/${soup?.id}/ready`)
  await waiter.call(`PATCH /sessions/items/${soup?.id}/served`)
  // The waiter opened the table, took the order and served it, and the manager only closes the
  // bill. The whole 12 must go to the manager.
  await manager.call(`PATCH /sessions/${id}/close`, { method: 'card', tipAmount: 12 })
  expect(await tips()).toEqual([kasia, marek + 12])
})

test('what is paid in cash now is in the cash report and in the mix of payments', async () => {
  const { owner, get } = await office()
  const cash = async () => {
    const { byDay } = await get<PaymentMixReport>('/stats/payment-mix?days=7')
    const report = await get<CashReport>('/cash-report')
    // The first row has to be the current day: it is matched with today's cash report and must
    // grow with the sale made below.
    expect(byDay[0]?.total).toBe(report.totals.amount)
    return byDay[0]?.cash ?? 0
  }
  const before = await cash()
  const order = { lines: [{ menuItemId: 'margherita', qty: 2 }], serveMode: 'here' }
  // The sale repeats the quoted order and hands the quoted total back as expectedTotal, so both
  // calls must use the same lines and the same way of serving.
  const { total } = (await owner.call<{ total: number }>('POST /counter/quote', order)).data
  await owner.call('POST /counter/sale', { ...order, expectedTotal: total, paidMethod: 'cash' })
  expect(await cash()).toBeCloseTo(before + total, 2)
})

test('a pot that is cooked and counted tonight is reconciled', async () => {
  const { owner, get } = await office()
  const soup = async () => {
    const { byDish } = await get<PrepReconciliation>('/stats/prep-reconciliation?days=1')
    return byDish.find(({ menuItemId }) => menuItemId === 'zupa-rybna')
  }
  const task = { refType: 'dish', menuItemId: 'zupa-rybna', quantity: 20, unit: 'porcja' }
  const { data } = await owner.call<{ tasks: { id: string }[] }>('POST /prep/tasks', {
    ...task,
    targetTime: '',
    note: '',
  })
  await owner.call(`POST /prep/tasks/${data.tasks.at(-1)?.id}/done`, { producedQty: 18 })
  // The report takes the 18 that were cooked, not the 20 that were planned. Until leftovers are
  // counted, the day isn't a checked one.
  expect(await soup()).toMatchObject({ produced: 18, checkedDays: 0 })
  const items = [{ kind: 'menu_item', refId: 'zupa-rybna', countedQty: 15 }]
  await owner.call('POST /stocktake/leftovers', { items })
  // 15 counted against 18 cooked gives -3, so a negative sum means missing portions.
  expect(await soup()).toMatchObject({ produced: 18, checkedDays: 1, varianceSum: -3 })
})

test('a limit of nothing is none, and none can be above everything', async () => {
  const { owner } = await office()
  const set = (change: object) => owner.call<StatsTargets>('PATCH /stats/targets', change)
  expect((await set({ laborTarget: 33.33 })).data).toMatchObject({ laborTarget: 33.33 })
  // Limits are percentages from 0 to 100, so 101 is refused as a bad request and not cut down to
  // 100.
  expect((await set({ foodCostTarget: 101 })).error).toBe('BAD_REQUEST')
  expect((await set({ laborTarget: 0 })).data).toMatchObject({ laborTarget: null })
})

test('an evening of the buffet costs what its protocol says', async () => {
  const { get } = await office()
  // The day before the frozen one. It is both `from` and `to`, so the period includes its two
  // ends.
  const day = '2027-03-30'
  const { summary } = await get<BuffetStatsReport>(`/buffet/stats?from=${day}&to=${day}`)
  const protocol = await get<{ services: { totals: object }[] }>(`/buffet/protocol?day=${day}`)
  // The same amounts go by partly different names in the two replies; other totals of the protocol
  // are ignored here.
  expect(protocol.services[0]?.totals).toMatchObject({
    producedValue: summary.producedCost,
    wasteValue: summary.wasteValue,
    returnedValue: summary.returnedValue,
    costPerCover: summary.costPerCover,
  })
})
