/*
 * Checks day arithmetic on fixed dates, so today's date decides nothing; the first table reads
 * each row both ways, as a sum and as a difference.
 */
import { expect, test } from 'vitest'
import { addDays, daysBetween, isoWeekday, mondayOf, monthRangeOf } from './days'

test.each([
  ['2024-02-28', 1, '2024-02-29'],
  ['2024-03-01', -1, '2024-02-29'],
  ['2026-12-31', 1, '2027-01-01'],
  // Clocks change on the last Sundays of March and October.
  ['2026-03-28', 2, '2026-03-30'],
  ['2026-10-26', -2, '2026-10-24'],
])('%s and %s days are %s', (day, days, result) => {
  expect(addDays(day, days)).toBe(result)
  expect(daysBetween(day, result)).toBe(days)
})

// Sunday counts as 6, so its Monday lies six days back, not one ahead.
test.each([
  ['2026-10-05', 0, '2026-10-05'],
  ['2026-10-11', 6, '2026-10-05'],
  ['2026-03-29', 6, '2026-03-23'],
])('%s is weekday %s of the week from %s', (day, weekday, monday) => {
  expect(isoWeekday(day)).toBe(weekday)
  expect(mondayOf(day)).toBe(monday)
})

// The last day is day 0 of the month after: for 2024-02 that is 29 February.
test.each([
  ['2024-02-10', '2024-02-01', '2024-02-29'],
  ['2026-12', '2026-12-01', '2026-12-31'],
])('the month of %s lasts from %s to %s', (day, from, to) => {
  expect(monthRangeOf(day)).toEqual({ from, to })
})
