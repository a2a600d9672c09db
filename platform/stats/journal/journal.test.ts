/*
 * Checks the day's journal from the outside, through the same calls that staff and guests make.
 * Each test opens a browser of its own, signs somebody in, plays a short scene at a table and then
 * reads the journal back. The first compares the journal with other reports; the rest follow one
 * session by its id into its row.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { FloorTable } from '../../../src/floor/records.ts'
import type { DayJournal } from '../../../src/stats/journal/records.ts'
import type { LiveStats } from '../../../src/stats/live/records.ts'
import type { SalesReport } from '../../../src/stats/records.ts'
import type { SessionOrder } from '../../../src/waiter/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

// The last test replaces the clock, and this gives it back even when an expectation fails halfway.
afterEach(() => vi.useRealTimers())

test('the journal, the live view and the sales of today bring the same', async () => {
  const { call, signIn } = openBrowser()
  await signIn('manager')
  const { rows, summary } = (await call<DayJournal>('GET /stats/journal')).data
  const live = (await call<LiveStats>('GET /stats/live')).data
  const { totals } = (await call<SalesReport>('GET /stats/sales?days=1')).data
  // Without this, three reports that were all empty would agree at 0 and the test would prove
  // nothing.
  expect(summary.revenue).toBeGreaterThan(0)
  expect([live.revenue, totals.revenue]).toEqual([summary.revenue, summary.revenue])
  expect([live.bills, live.items]).toEqual([totals.bills, totals.items])
  expect(summary.tips).toBeGreaterThan(0)
  expect(live.tipsToday).toBe(summary.tips)
  // The summary must count the very rows that are marked, not reckon problems in a way of its own.
  expect(summary.problems).toBe(rows.filter(({ problem }) => problem).length)
})

test('what went wrong at a table is still known when its guests are looked after', async () => {
  const { call, simulate, signIn } = openBrowser()
  await signIn('manager')
  const { sessionId } = (await simulate('/guest/call', { table: '5' })) as { sessionId: string }
  await simulate('/guest/pay-failed', { table: '5' })
  // The answer follows the call at once, so the wait rounds to 0 minutes. That 0 is a known time
  // and must not turn into null.
  await call(`PATCH /sessions/${sessionId}/ack`)
  const { rows } = (await call<DayJournal>('GET /stats/journal')).data
  expect(rows.find((row) => row.sessionId === sessionId)).toMatchObject({
    problem: true,
    payFailed: 1,
    callReactMin: 0,
    callUnanswered: false,
  })
})

test('what guests have had before they left without paying is known as served', async () => {
  const { call, simulate, signIn } = openBrowser()
  await signIn('manager')
  const { sessionId } = (await simulate('/guest/arrive', { table: '1' })) as { sessionId: string }
  const lines = [{ menuItemId: 'zurek-na-zakwasie', qty: 1 }]
  const { data } = await call<SessionOrder>(`POST /sessions/${sessionId}/order`, { lines })
  const id = data.items[0]?.id
  await call(`PATCH /station/items/${id}/ready`)
  await call(`PATCH /sessions/items/${id}/served`)
  // The order matters: the dish is ready and served before it is cancelled, so the line has a
  // serving time to keep.
  await call(`PATCH /station/items/${id}/cancel`, { reason: 'Wyszli', asWaste: false })
  const { rows } = (await call<DayJournal>('GET /stats/journal')).data
  const items = rows.find((row) => row.sessionId === sessionId)?.items
  // A cancelled line brings 0, but its servedAt has to stay. The exact time depends on the clock,
  // so any text will do.
  expect(items).toMatchObject([
    { cancelled: true, amount: 0, servedAt: expect.any(String) as string },
  ])
})

test('guests who stay until the morning keep their receipt and their table in the journal', async () => {
  // Only Date is faked; timers run on, so awaited calls can still settle. Two at night on the 25th
  // belongs to the business day of the 24th, which is the date asked for below.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-25T02:00:00+01:00') })
  const { call, simulate, signIn } = openBrowser()
  await signIn('owner')
  const { sessionId } = (await simulate('/guest/arrive', { table: '1' })) as { sessionId: string }
  const lines = [{ menuItemId: 'zurek-na-zakwasie', qty: 1 }]
  const { data } = await call<SessionOrder>(`POST /sessions/${sessionId}/order`, { lines })
  await call(`PATCH /station/items/${data.items[0]?.id}/ready`)
  await call(`PATCH /sessions/items/${data.items[0]?.id}/served`)
  vi.setSystemTime(new Date('2027-03-25T04:30:00+01:00'))
  await call(`PATCH /sessions/${sessionId}/close`, { method: 'card' })
  const tables = await call<FloorTable[]>('GET /tables?roomId=sala')
  const table = tables.data.find(({ label }) => label === '1')
  // The table is deleted before the journal is read, so its name has to come from what the visit
  // kept. Checking the error makes sure that it is really gone.
  expect((await call(`DELETE /tables/${table?.id}`)).error).toBeNull()
  const { rows } = (await call<DayJournal>('GET /stats/journal?date=2027-03-24')).data
  const visit = rows.find((row) => row.sessionId === sessionId)
  // The receipt must come to the same sum as the visit, whatever the dish costs on the menu.
  const receipts = [{ total: visit?.amount }]
  expect(visit).toMatchObject({ tableName: '1', paidAt: '04:30', receipts })
})
