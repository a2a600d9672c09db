/*
 * Checks the conversions between moments, venue clock times and minutes of the day, with fixed
 * moments and a named zone, so that the device's own zone matters only where a venue has none.
 */
import { expect, test } from 'vitest'
import { minutesToTimeOfDay, timeOfDayMinutes } from './timeOfDay'
import {
  formatVenueClock,
  timeOfDayText,
  venueDateTime,
  venueDay,
  venueTimeZone,
} from './venueTime'

const deviceZone = Intl.DateTimeFormat().resolvedOptions().timeZone

test.each([
  [' Europe/Warsaw ', 'Europe/Warsaw'],
  ['  ', deviceZone],
  [null, deviceZone],
])('the zone of a venue with "%s" is %s', (zone, used) => {
  expect(venueTimeZone(zone)).toBe(used)
})

test('day and time are those of the venue, not of the device', () => {
  const afterMidnight = '2026-07-17T22:05:00Z'
  expect(venueDay(afterMidnight, 'Europe/Warsaw')).toBe('2026-07-18')
  expect(formatVenueClock(afterMidnight, 'Europe/Warsaw')).toBe('00:05')
  expect(formatVenueClock('soon', 'Europe/Warsaw')).toBe('')
})

// In Warsaw 02:30 comes twice that night, at 00:30Z and again at 01:30Z. The known moment picks
// one of them as long as the clock shows the same time then. In the last row it shows 02:30 and
// not 03:30, so the moment is worked out afresh.
test.each([
  ['2027-10-31T00:30:00.000Z', '02:30', '2027-10-31T00:30:00.000Z'],
  ['2027-10-31T01:30:00.000Z', '02:30', '2027-10-31T01:30:00.000Z'],
  ['2027-10-31T00:30:00.000Z', '03:30', '2027-10-31T02:30:00.000Z'],
])('when the clocks go back, a booking for %s that is kept at %s is for %s', (known, time, at) => {
  expect(venueDateTime('2027-10-31', time, 'Europe/Warsaw', known)?.toISOString()).toBe(at)
})

test.each([
  ['8:05', '08:05'],
  ['08:05:00', '08:05'],
  ['2026-01-17T17:30:00Z', '18:30'],
  ['7:5', ''],
  ['', ''],
  [null, ''],
])('%s is shown as "%s"', (value, text) => {
  expect(timeOfDayText(value, 'Europe/Warsaw')).toBe(text)
})

test.each([
  ['0:00', 0],
  ['23:59:30', 1439],
  ['24:00', null],
  ['12:60', null],
  ['noon', null],
])('%s is %s minutes after midnight', (value, minutes) => {
  expect(timeOfDayMinutes(value)).toBe(minutes)
})

// Rounding comes before wrapping: 1439.6 becomes 1440 and so 00:00, never "24:00".
test.each([
  [485, '08:05'],
  [-30, '23:30'],
  [1440, '00:00'],
  [1439.6, '00:00'],
])('%s minutes after midnight is %s', (minutes, text) => {
  expect(minutesToTimeOfDay(minutes)).toBe(text)
})
