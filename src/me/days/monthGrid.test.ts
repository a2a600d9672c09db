/*
 * Checks how asked days are named and laid out under weekdays, and which start a day shows.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { askedDays, askedPeriodText, startsByDay } from './monthGrid'

beforeEach(() => {
  vi.stubGlobal('localStorage', { getItem: () => 'pl' })
  return () => vi.unstubAllGlobals()
})

// 1 November 2026 is a Sunday, so six cells stay empty in a week that begins on Monday. The last
// period has 91 days, of which 62 are listed, though its name keeps the real end.
test.each([
  ['a whole month', '2026-11-01', '2026-11-30', 'listopad 2026', 6, 30],
  ['some of its days', '2026-11-11', '2026-11-24', '11.11 – 24.11', 2, 14],
  ['more than two months', '2026-11-02', '2027-01-31', '2.11 – 31.01', 0, 62],
])('%s has its name and its days under their weekdays', (_, fromDay, toDay, text, empty, count) => {
  expect(askedPeriodText({ fromDay, toDay })).toBe(text)
  const { days, emptyBefore } = askedDays({ fromDay, toDay })
  expect([emptyBefore, days.length, days[0]]).toEqual([empty, count, fromDay])
})

test('a day with two shifts shows when the first one begins', () => {
  const day = '2026-11-11'
  // The later shift comes first, so the order of the list can't decide: 510 minutes are 8:30.
  const shifts = [960, 510].map((start) => ({ day, start }))
  expect(startsByDay([...shifts, { day: '2026-11-12', start: 1350 }])).toEqual(
    new Map([
      [day, '8:30'],
      ['2026-11-12', '22:30'],
    ]),
  )
})
