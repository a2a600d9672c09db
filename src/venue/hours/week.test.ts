/*
 * Pins down in tables which intervals of a day clash, what a day is offered next, and when two
 * weeks count as equal.
 */
import { expect, test } from 'vitest'
import type { DayInterval } from './records'
import { badIntervals, canonicalWeek, suggestInterval } from './week'

/** "10:00-16:00 17:00-22:00" as a day's hours. */
function day(text: string): DayInterval[] {
  return text.split(' ').flatMap((interval) => {
    const [opensAt, closesAt] = interval.split('-')
    return opensAt && closesAt ? [{ opensAt, closesAt }] : []
  })
}

// The fourth row sorts to 08:00, 10:00, 15:00. As 15:00 is before 16:00, positions 2 and 0 are
// bad, listed in ascending order.
test.each([
  ['18:00-02:00', []],
  ['10:00-10:00', [0]],
  ['00:00-00:00', [0]],
  ['15:00-22:00 08:00-09:00 10:00-16:00', [0, 2]],
  ['10:00-16:00 16:00-22:00', []],
  ['22:00-02:00 01:00-03:00', []],
])('%s: at fault are %j', (hours, bad) => {
  expect(badIntervals(day(hours))).toEqual(bad)
})

// After 17:00-23:45 only 15 minutes are left, under the 30 a gap needs, so the afternoon is
// filled.
test.each([
  ['', '12:00-22:00'],
  ['08:00-11:00', '08:00-11:00 12:00-22:00'],
  ['12:00-15:00', '12:00-15:00 16:00-22:00'],
  ['10:00-22:00', '10:00-22:00 23:00-23:59'],
  ['17:00-23:45', '17:00-23:45 12:00-16:00'],
  ['18:00-02:00', '18:00-02:00 12:00-16:00'],
  ['06:00-23:59', '06:00-14:00 16:00-23:59'],
  ['00:00-23:59', '00:00-11:00 13:00-23:59'],
])('%s grows to %s', (hours, more) => {
  expect(suggestInterval(day(hours))).toEqual(day(more))
})

test('a day without room for more gets no proposal', () => {
  // There is no gap, and the longest interval, 300 minutes, is under the 360 that a split needs.
  const full = '00:00-05:00 05:00-10:00 10:00-15:00 15:00-20:00 20:00-00:00'
  expect(suggestInterval(day(full))).toBeNull()
})

test('two weeks are the same in any order, with and without seconds', () => {
  const lunch = { dayOfWeek: 0, opensAt: '10:00', closesAt: '14:00' }
  const dinner = { dayOfWeek: 0, opensAt: '17:00:00', closesAt: '22:00:00' }
  expect(canonicalWeek([dinner, lunch])).toBe('["0 10:00-14:00","0 17:00-22:00"]')
})
