/*
 * Checks that a day leads to its week or month, that the length can be told from the two dates
 * again, and where a step forward or back lands.
 */
import { expect, test, vi } from 'vitest'
import { lengthOf, periodOf, periodText, stepPeriod } from './schedulePeriod'

vi.stubGlobal('document', { documentElement: { lang: 'pl' } })

// February 2027 runs from a Monday to a Sunday, four full weeks, and still has to count as a
// month.
test.each([
  ['week', '2026-12-31', '2026-12-28', '2027-01-03', '28 gru – 3 sty 2027'],
  ['month', '2027-02-10', '2027-02-01', '2027-02-28', 'luty 2027'],
] as const)('the %s of %s lasts from %s to %s', (length, day, from, to, text) => {
  const period = periodOf(length, day)
  expect(period).toEqual({ from, to })
  expect(lengthOf(period)).toBe(length)
  expect(periodText(period).replaceAll('\u00a0', ' ')).toBe(text)
})

// Weeks move by seven days. Months land on the first, so a step from 31 January can't skip
// February.
test.each([
  ['week', '2027-01-01', '2027-01-08', '2026-12-25'],
  ['month', '2027-01-31', '2027-02-01', '2026-12-01'],
] as const)('a %s on from %s is %s, a %s back %s', (length, day, next, before) => {
  expect(stepPeriod(length, day, 1)).toBe(next)
  expect(stepPeriod(length, day, -1)).toBe(before)
})
