/*
 * Checks that hourBounds puts a day's intervals in order before reading the first opening and last
 * closing, and leaves both undefined without intervals.
 */
import { expect, test } from 'vitest'
import { hourBounds } from './hourBounds'

test('a lunch and an evening count as one day', () => {
  const week = [
    { dayOfWeek: 5, opensAt: '17:00', closesAt: '23:00' },
    { dayOfWeek: 5, opensAt: '12:00', closesAt: '15:00' },
    { dayOfWeek: 6, opensAt: '10:00', closesAt: '20:00' },
  ]
  expect(hourBounds(week, 5)).toEqual({ start: '12:00', end: '23:00' })
  expect(hourBounds(week, 0)).toEqual({ start: undefined, end: undefined })
})
