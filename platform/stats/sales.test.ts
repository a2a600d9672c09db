/*
 * Holds the sales, menu, kitchen, reservation and network reports against each other on the demo
 * data. Most tests check that parts add up to their total or that two endpoints agree, so few
 * amounts are written down here. One test orders and cancels a dish to see that figures follow at
 * once. The founder's account serves for what depends on tax status and on having two venues.
 */
import { expect, test } from 'vitest'
import { sumMoney } from '../../src/core/money.ts'
import type { DayJournal } from '../../src/stats/journal/records.ts'
import type { MenuBoard } from '../../src/menu/records.ts'
import type {
  KdsReport,
  LaborReport,
  MenuReport,
  NetworkReport,
  ReservationsReport,
  SalesReport,
} from '../../src/stats/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

/**
 * Each call opens a browser of its own and signs in. `ask` returns only the data of a GET reply,
 * next to the browser's own methods.
 */
async function owner(name = 'owner') {
  const browser = openBrowser()
  await browser.signIn(name)
  const ask = async <Report>(path: string) => (await browser.call<Report>(`GET ${path}`)).data
  return { ...browser, ask }
}

/**
 * Adds up with sumMoney, as the reports do, so the totals can be compared exactly and not
 * approximately.
 */
const revenues = (parts: readonly { revenue: number }[]) =>
  sumMoney(parts.map(({ revenue }) => revenue))

test.each([
  ['1', 'owner'],
  ['7', 'owner'],
  ['90', 'owner'],
  ['7', 'founder'],
])('every way to split the sales of %s days adds up for the %s', async (days, name) => {
  const { ask } = await owner(name)
  const sales = await ask<SalesReport>(`/stats/sales?days=${days}`)
  const { totals, byChannel, byProvider = [], bySessionType, byWaiter, byDay, heatmap } = sales
  const { self, staff } = byChannel
  expect(totals.revenue).toBeGreaterThan(0)
  // Days without sales need a row too, or the list would be shorter than the period.
  expect(byDay).toHaveLength(Number(days))
  expect(revenues(byDay)).toBe(totals.revenue)
  // Orders through a provider belong to neither self nor staff, so these three groups together
  // cover each sale once.
  expect(revenues([self, staff, ...byProvider])).toBe(totals.revenue)
  expect(revenues(Object.values(bySessionType))).toBe(totals.revenue)
  expect(revenues(heatmap)).toBe(totals.revenue)
  // Waiters share only the staff's part; self-service and provider orders have no place in their
  // list.
  expect(revenues(byWaiter)).toBe(staff.revenue)
  expect(byWaiter.every(({ name }) => name)).toBe(true)
})

test("every day's journal brings what the sales report says of that day", async () => {
  const { ask } = await owner()
  const { byDay } = await ask<SalesReport>('/stats/sales?days=90')
  for (const { day, revenue } of byDay) {
    const { summary, rows } = await ask<DayJournal>(`/stats/journal?date=${day}`)
    expect([day, summary.revenue]).toEqual([day, revenue])
    // The journal also lists cancelled rows, which carry an amount but bring no revenue.
    const kept = rows.filter(({ status }) => status !== 'cancelled')
    expect(sumMoney(kept.map(({ amount }) => amount))).toBe(revenue)
  }
})

test('what is sold and taken back now is in the figures at once', async () => {
  const { ask, call, simulate } = await owner()
  const figures = async () => {
    const { totals } = await ask<SalesReport>('/stats/sales?days=1')
    const { items } = await ask<MenuReport>('/stats/menu?days=1')
    const units = items.find(({ menuItemId }) => menuItemId === 'marinara')?.units ?? 0
    return { revenue: totals.revenue, units }
  }
  const before = await figures()
  const order = { table: '4', dish: 'marinara', qty: 2 }
  const { itemIds } = (await simulate('/guest/order', order)) as { itemIds: string[] }
  // Two portions at 28 bring 56 and two units. Both readings are for the current day alone.
  const sold = { revenue: sumMoney([before.revenue, 2 * 28]), units: before.units + 2 }
  expect(await figures()).toEqual(sold)
  // Both portions are one line, so cancelling the first id takes back all 56.
  await call(`PATCH /station/items/${itemIds[0]}/cancel`, { reason: 'Pomyłka', asWaste: false })
  expect(await figures()).toEqual(before)
})

test('net amounts are without tax, and who pays none has only gross ones', async () => {
  const { ask } = await owner()
  const [gross, net] = [
    await ask<SalesReport>('/stats/sales?days=30'),
    await ask<SalesReport>('/stats/sales?days=30&basis=net'),
  ]
  expect(gross).toMatchObject({ priceBasis: 'gross', priceBasisSwitchable: true })
  // Between what is taken off meals and off alcohol.
  const share = net.totals.revenue / gross.totals.revenue
  // Net is gross divided by 1.08 or 1.23, so a mixture of the two lies strictly between about
  // 0.813 and 0.926.
  expect(share).toBeGreaterThan(100 / 123)
  expect(share).toBeLessThan(100 / 108)

  const founder = await owner('founder')
  // Asking for net isn't an error for a venue exempt from tax: the reply falls back to gross and
  // says that the basis can't be switched.
  expect(await founder.ask<SalesReport>('/stats/sales?days=30&basis=net')).toMatchObject({
    priceBasis: 'gross',
    priceBasisSwitchable: false,
    vatStatus: 'exempt',
  })
})

test('a dish has the same class on the menu as in the statistics', async () => {
  const { ask } = await owner()
  const { items, counts, foodCost } = await ask<MenuReport>('/stats/menu?days=30&basis=net')
  const onMenu = new Map(
    (await ask<MenuBoard>('/menu/board')).flatMap((category) =>
      category.items.map(({ id, engClass }) => [id, engClass]),
    ),
  )
  for (const { menuItemId, klass } of items) {
    // The id stands on both sides so that a failure tells which dish differs.
    expect([menuItemId, onMenu.get(menuItemId)]).toEqual([menuItemId, klass])
  }
  // Every dish in the list belongs to exactly one of the counted classes.
  expect(Object.values(counts).reduce((sum, count) => sum + count, 0)).toBe(items.length)
  expect(Math.abs(foodCost.pct - 30)).toBeLessThan(5)
})

test('service times and bookings are told for the days asked for', async () => {
  const { ask } = await owner()
  const { overall, byStation, byItem } = await ask<KdsReport>('/stats/kds?days=7')
  expect(byStation.kitchen.count + byStation.bar.count).toBe(overall.count)
  // The first dish has to be slower than the average, as the list is expected to start with the
  // slowest.
  expect(byItem[0]?.prepMin).toBeGreaterThan(overall.prepMin)

  const { bookings, mix, byHour, byDow } = await ask<ReservationsReport>(
    '/stats/reservations?days=30',
  )
  const { total, honored, noshow, cancelled } = bookings
  // The three outcomes leave no booking over, and the hours and weekdays below must each account
  // for the same total.
  expect(honored + noshow + cancelled).toBe(total)
  expect(mix.reservation + mix.walkin + mix.guest).toBe(mix.total)
  for (const list of [byHour, byDow]) {
    expect(list.reduce((sum, one) => sum + one.bookings, 0)).toBe(total)
  }
})

test('an owner of two venues sees each as its own reports tell it', async () => {
  const { ask, call } = await owner('founder')
  const { count, totals, venues } = await ask<NetworkReport>('/stats/network?days=30&basis=net')
  expect(count).toBe(2)
  expect(revenues(venues)).toBe(totals.revenue)
  // What remains in `costs` are the percentages, compared further down with the venue's own menu
  // and labour reports.
  for (const { venueId, revenue, bills, priceBasis, ...costs } of venues) {
    // Reports answer for the active venue, so the switch has to come before the requests that
    // follow it.
    await call('POST /auth/active-venue', { venueId })
    expect(await ask<SalesReport>('/stats/sales?days=30&basis=net')).toMatchObject({
      priceBasis,
      totals: { revenue, bills },
    })
    const { foodCost } = await ask<MenuReport>('/stats/menu?days=30&basis=net')
    expect(foodCost).toMatchObject({ revenue, pct: costs.foodCostPct })
    expect(await ask<LaborReport>('/stats/labor?days=30&basis=net')).toMatchObject({
      cogs: foodCost.cost,
      laborPct: costs.laborPct,
      primeCost: { pct: costs.primeCostPct },
    })
  }
  // One of the two pays no tax, and has no net amounts.
  expect(new Set(venues.map(({ priceBasis }) => priceBasis)).size).toBe(2)
})
