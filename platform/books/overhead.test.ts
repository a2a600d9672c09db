/*
 * Checks how monthly costs are spread over days, by calling overheadBetween on a venue with
 * hand-made sheets, and how an empty month is filled from an earlier one, through the endpoints as
 * an owner and a manager. Both rest on a fixed date, since the sheets a venue starts with are
 * counted back from today.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { OverheadMonth } from '../../src/books/costs/records.ts'
import { newVenue } from '../server/world.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { overheadBetween, overheadOf } from './overhead.ts'

// Only Date is faked, so real timers go on working for the calls that are awaited.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-10T12:00:00+01:00') }))
afterEach(() => vi.useRealTimers())

const cost = (kind: 'fixed' | 'variable', amount: number) => ({ id: 'a', kind, name: 'a', amount })

// A day carries its month's amount divided by the days of that month. From 31 January to 1
// February that is 3100 / 31 + 2800 / 28 = 200 fixed and 560 / 28 = 20 variable.
test.each([
  ['2027-02-01', '2027-02-28', { fixed: 2800, variable: 560 }],
  ['2027-02-28', '2027-02-28', { fixed: 100, variable: 20 }],
  // March has nothing yet: 2800 a month are spread over its own 31 days.
  ['2027-02-28', '2027-03-01', { fixed: 190.32, variable: 38.06 }],
  ['2027-01-31', '2027-02-01', { fixed: 200, variable: 20 }],
  ['2026-11-01', '2026-11-30', { fixed: 0, variable: 0, missing: true }],
])('from %s to %s the days carry their share of %o', (from, to, share) => {
  const venue = newVenue('Demo')
  const sheets = overheadOf(venue)
  sheets.clear()
  sheets.set('2027-01', [cost('fixed', 3100)])
  sheets.set('2027-02', [cost('fixed', 2800), cost('variable', 560)])
  // A sheet without rows counts as not filled in, so March falls back on February: 2800 / 31 =
  // 90.32 a day.
  sheets.set('2027-03', [])
  expect(overheadBetween(venue, from, to)).toMatchObject({ missing: false, ...share })
})

test('an empty month takes the last one’s costs once, and only owners see them', async () => {
  const owner = openBrowser()
  await owner.signIn('owner')
  const month = () => owner.call<OverheadMonth>('GET /overhead-costs?month=2027-03')
  expect((await month()).data).toEqual({ rows: [], copyFrom: '2027-02' })
  const body = { from: '2027-02', to: '2027-03' }
  await owner.call('POST /overhead-costs/copy', body)
  const { data } = await owner.call<OverheadMonth>('POST /overhead-costs/copy', body)
  // February starts with ten costs; a second copy that went through would make twenty.
  expect(data.rows).toHaveLength(10)
  expect((await month()).data).toEqual({ rows: data.rows, copyFrom: null })

  const manager = openBrowser({ world: owner.world })
  await manager.signIn('manager')
  expect((await manager.call('GET /overhead-costs?month=2027-03')).error).toBe('FORBIDDEN')
})
