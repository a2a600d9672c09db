/*
 * Pins the minute from which a dish is due, for clock times, full timestamps and unreadable or
 * absent times.
 */
import { expect, test } from 'vitest'
import { isServeDue } from './serveTime'

test.each([
  ['18:00', '17:14', false],
  ['18:00', '17:15', true],
  // After midnight it is still the same evening.
  ['01:30', '23:00', false],
  ['01:30', '01:00', true],
  ['23:30', '00:10', true],
  ['2027-01-08T17:00:00Z', '17:14', false],
  ['2027-01-08T17:00:00Z', '17:15', true],
  ['later', '12:00', true],
  [undefined, '12:00', true],
])('a dish for %s is to be carried out at %s: %s', (serveAt, clock, due) => {
  // Warsaw is at +01:00 in January, so 17:00Z is 18:00 there.
  const now = Date.parse(`2027-01-08T${clock}:00+01:00`)
  expect(isServeDue(serveAt, now, 'Europe/Warsaw')).toBe(due)
})
