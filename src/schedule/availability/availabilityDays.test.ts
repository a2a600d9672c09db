/*
 * Checks the period and deadline proposed for a given day, and the limits within which a request
 * may be sent. The current day is passed in, so the cases don't depend on the calendar.
 */
import { expect, test } from 'vitest'
import { isAskable, usualAvailabilityDays } from './availabilityDays'

// A week from 28 January would be 4 February, after the period begins, so the deadline becomes 31
// January.
test.each([
  ['2027-01-20', '2027-02-01', '2027-02-28', '2027-01-27'],
  ['2027-01-28', '2027-02-01', '2027-02-28', '2027-01-31'],
  ['2026-12-31', '2027-01-01', '2027-01-31', '2026-12-31'],
])('asked on %s, it is about %s to %s, with answers until %s', (today, from, to, deadline) => {
  expect(usualAvailabilityDays(today)).toEqual({ from, to, deadline })
})

// Both ends count: 28 days of February and 3 of March make 31.
test.each([
  ['31 days', '2027-02-01', '2027-03-03', '2027-01-31', true],
  ['32 days', '2027-02-01', '2027-03-04', '2027-01-31', false],
  ['days that end before they begin', '2027-02-02', '2027-02-01', '2027-01-31', false],
  ['answers after the last day', '2027-02-01', '2027-02-07', '2027-02-08', false],
  ['days that have begun', '2027-01-19', '2027-02-07', '2027-01-31', false],
  ['no day', '', '2027-02-07', '2027-01-31', false],
])('%s', (_, from, to, deadline, askable) => {
  expect(isAskable({ from, to, deadline }, '2027-01-20')).toBe(askable)
})
