/*
 * Checks how many minutes full time has in a week with or without a holiday, and how minutes are
 * told as a number of people.
 */
import { expect, test, vi } from 'vitest'
import type { ScheduleDay } from '../records'
import { fullTimeMinutes, fullTimeText } from './staffing'

// The expected texts have a Polish decimal comma, so the page's language is set before any test
// runs.
vi.stubGlobal('document', { documentElement: { lang: 'pl' } })

const week = (holiday?: number): ScheduleDay[] =>
  Array.from({ length: 7 }, (_, weekday) => ({
    day: `2027-01-0${weekday + 4}`,
    weekday,
    holiday: weekday === holiday ? 'OTHER' : null,
  }))

// Five days of 480 minutes make 2400; one day less leaves 1920.
test.each([
  ['without a holiday', undefined, 2400],
  ['with one on a Wednesday', 2, 1920],
  ['with one on a Saturday, for which another day is free', 5, 1920],
  ['with one on a Sunday', 6, 2400],
])('full time in a week %s', (_, holiday, minutes) => {
  expect(fullTimeMinutes(week(holiday))).toBe(minutes)
})

test('open hours are told in people, also in days on which nobody works', () => {
  expect(fullTimeText(480, 2400)).toBe('0,2')
  expect(fullTimeText(480, 0)).toBe('0,0')
})
