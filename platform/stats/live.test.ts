/*
 * Checks the live figures of the day through the same calls a browser makes. The first test
 * compares the growth of revenue with the order lists and a receipt; the others stop the clock at
 * chosen moments and hold the forecast against journals of past weeks or a plain range. Each test
 * opens a browser and signs in as manager before asking for anything.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { OrderLookupEntry } from '../../src/history/lookup/records.ts'
import type { DayJournal } from '../../src/stats/journal/records.ts'
import type { LiveStats } from '../../src/stats/live/records.ts'
import type { Quote } from '../../src/ordering/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { dayLater, venueDay } from '../venue/clock.ts'

// Without this, a stopped clock would carry over into the next test.
afterEach(() => vi.useRealTimers())

test('a day brings in what its orders and receipts say, with every charge and without tips', async () => {
  const manager = openBrowser()
  await manager.signIn('manager')
  const { call, simulate } = manager
  await simulate('/charges', { serviceChargePct: 12.5 })
  // After midnight, an evening's orders stand on two days of the calendar.
  const days = [Date.now() - 86_400_000, Date.now()].map((moment) =>
    venueDay({ timeZone: 'Europe/Warsaw' }, new Date(moment)),
  )
  // Adds up the orders of both calendar days, so the sum holds whichever side of midnight the test
  // runs on.
  const listed = async () => {
    const lists = await Promise.all(
      days.map((day) => call<{ orders: OrderLookupEntry[] }>(`GET /order-lookup?day=${day}`)),
    )
    return sumMoney(lists.flatMap(({ data }) => data.orders.map(({ total }) => total)))
  }
  const revenue = async () => (await call<LiveStats>('GET /stats/live')).data.revenue
  // The demo already has sales of its own, so what counts is the difference from here.
  const before = [await revenue(), await listed()]

  const order = { lines: [{ menuItemId: 'margherita', qty: 3 }], serveMode: 'togo' }
  // The sale below has to name the total it expects, which is why the quote is asked for first.
  const { total: expectedTotal } = (await call<Quote>('POST /counter/quote', order)).data
  await call('POST /counter/sale', { ...order, expectedTotal, paidMethod: 'cash' })
  await simulate('/guest/takeout', { channel: 'delivery', dish: 'margherita' })
  await simulate('/guest/order', { table: '4', dish: 'pierogi-ruskie', qty: 3 })

  // Pizzas in boxes and a bag, one of them brought; at the table there is the service.
  const sold = sumMoney([3 * 34.5 + 1, 34.5 + 1 + 9.9, 96 * 1.125])
  // Three orders should add 104.5, 45.4 and 108, together 257.9, to the live revenue and to the
  // lists alike.
  const gained = [await revenue(), await listed()].map((now, index) => now - (before[index] ?? 0))
  // The subtraction may leave a tail behind the cents, hence the rounding before comparing.
  expect(gained.map(roundMoney)).toEqual([sold, sold])
  const [{ total }] = (await simulate('/printer/receipts')) as [{ total: number }]
  expect(total).toBe(expectedTotal)
})

test.each([
  ['before it opens', '2027-01-05T04:30'],
  ['at noon', '2027-01-05T12:00'],
  ['in the evening', '2027-01-05T19:30'],
  ['after midnight', '2027-01-06T00:30'],
])('%s, a day is as far from its forecast as from what is usual by then', async (_when, now) => {
  // Only the date is faked: real timers keep running, so the awaited calls can finish. The offset
  // is Warsaw's winter time.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${now}+01:00`) })
  const { call, signIn } = openBrowser()
  await signIn('manager')
  const { revenue, forecast, forecastPct } = (await call<LiveStats>('GET /stats/live')).data

  // The twelve Tuesdays before the tested one, from 2026-12-29 back to 2026-10-13. The case after
  // midnight uses them too, as its business day is still Tuesday.
  const tuesdays = Array.from({ length: 12 }, (_, week) => dayLater('2027-01-05', -7 * (week + 1)))
  const journals = tuesdays.map((day) => call<DayJournal>(`GET /stats/journal?date=${day}`))
  const visits = (await Promise.all(journals)).flatMap(({ data }) => data.rows)
  // Divided by the twelve weeks, not by the visits, so a week without sales counts as 0.
  const usual = (some: typeof visits) => sumMoney(some.map(({ amount }) => amount)) / 12
  expect(Math.abs(forecast - usual(visits))).toBeLessThanOrEqual(5)

  const time = now.slice(11)
  // Times compare as text: 00:30 comes before 04:00, so that evening counts as over and every
  // visit is included, while 04:30 belongs to a day yet to begin.
  const isOver = time < '04:00'
  // The demo's hall is full at any hour, as it usually is in the evening.
  const usualTime = time < '18:30' ? '18:30' : time
  const byThen = usual(visits.filter(({ startAt }) => isOver || (startAt ?? '') <= usualTime))
  // With 5,200 sold where 5,000 is usual by then, and a forecast of 10,000, the day is 2 ahead and
  // should show about 102.
  const ahead = ((revenue - byThen) / forecast) * 100
  // Leaves room for the percentage being rounded to a whole number.
  expect(Math.abs(forecastPct - 100 - ahead)).toBeLessThan(1)
})

// A Tuesday morning, then the late evenings of a Tuesday, a Friday and a Sunday, since weekdays
// differ in what they bring.
test.each(['2027-01-05T09:00', '2027-01-05T23:30', '2027-01-08T23:30', '2027-01-10T23:30'])(
  'at %s, the day brings about what such days do',
  async (moment) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${moment}+01:00`) })
    const { call, signIn } = openBrowser()
    await signIn('manager')
    const { forecastPct } = (await call<LiveStats>('GET /stats/live')).data
    expect(forecastPct).toBeGreaterThan(70)
    expect(forecastPct).toBeLessThan(130)
  },
)
