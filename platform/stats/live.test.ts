import { expect, test } from 'vitest'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { OrderLookupEntry } from '../../src/history/lookup/records.ts'
import type { LiveStats } from '../../src/stats/live/records.ts'
import type { Quote } from '../../src/ordering/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { venueDay } from '../venue/clock.ts'

test('a day brings in what its orders and receipts say, with every charge and without tips', async () => {
  const manager = openBrowser()
  await manager.signIn('manager')
  const { call, simulate } = manager
  await simulate('/charges', { serviceChargePct: 12.5 })
  // After midnight, an evening's orders stand on two days of the calendar.
  const days = [Date.now() - 86_400_000, Date.now()].map((moment) =>
    venueDay({ timeZone: 'Europe/Warsaw' }, new Date(moment)),
  )
  const listed = async () => {
    const lists = await Promise.all(
      days.map((day) => call<{ orders: OrderLookupEntry[] }>(`GET /order-lookup?day=${day}`)),
    )
    return sumMoney(lists.flatMap(({ data }) => data.orders.map(({ total }) => total)))
  }
  const revenue = async () => (await call<LiveStats>('GET /stats/live')).data.revenue
  const before = [await revenue(), await listed()]

  const order = { lines: [{ menuItemId: 'margherita', qty: 3 }], serveMode: 'togo' }
  const { total: expectedTotal } = (await call<Quote>('POST /counter/quote', order)).data
  await call('POST /counter/sale', { ...order, expectedTotal, paidMethod: 'cash' })
  await simulate('/guest/takeout', { channel: 'delivery', dish: 'margherita' })
  await simulate('/guest/order', { table: '4', dish: 'pierogi-ruskie', qty: 3 })

  // Pizzas in boxes and a bag, one of them brought; at the table there is the service.
  const sold = sumMoney([3 * 34.5 + 1, 34.5 + 1 + 9.9, 96 * 1.125])
  const gained = [await revenue(), await listed()].map((now, index) => now - (before[index] ?? 0))
  expect(gained.map(roundMoney)).toEqual([sold, sold])
  const [{ total }] = (await simulate('/printer/receipts')) as [{ total: number }]
  expect(total).toBe(expectedTotal)
})
