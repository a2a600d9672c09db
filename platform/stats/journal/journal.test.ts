import { expect, test } from 'vitest'
import type { DayJournal } from '../../../src/stats/journal/records.ts'
import type { LiveStats } from '../../../src/stats/live/records.ts'
import type { SalesReport } from '../../../src/stats/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

test('the journal, the live view and the sales of today bring the same', async () => {
  const { call, signIn } = openBrowser()
  await signIn('manager')
  const { rows, summary } = (await call<DayJournal>('GET /stats/journal')).data
  const live = (await call<LiveStats>('GET /stats/live')).data
  const { totals } = (await call<SalesReport>('GET /stats/sales?days=1')).data
  expect(summary.revenue).toBeGreaterThan(0)
  expect([live.revenue, totals.revenue]).toEqual([summary.revenue, summary.revenue])
  expect([live.bills, live.items]).toEqual([totals.bills, totals.items])
  expect(summary.tips).toBeGreaterThan(0)
  expect(live.tipsToday).toBe(summary.tips)
  expect(summary.problems).toBe(rows.filter(({ problem }) => problem).length)
})

test('what went wrong at a table is still known when its guests are looked after', async () => {
  const { call, simulate, signIn } = openBrowser()
  await signIn('manager')
  const { sessionId } = (await simulate('/guest/call', { table: '5' })) as { sessionId: string }
  await simulate('/guest/pay-failed', { table: '5' })
  await call(`PATCH /sessions/${sessionId}/ack`)
  const { rows } = (await call<DayJournal>('GET /stats/journal')).data
  expect(rows.find((row) => row.sessionId === sessionId)).toMatchObject({
    problem: true,
    payFailed: 1,
    callReactMin: 0,
    callUnanswered: false,
  })
})
