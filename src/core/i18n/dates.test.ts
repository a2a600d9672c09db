/*
 * Checks how days, moments and dates inside texts are written, with the present day and the stored
 * language both set by the tests. The date stands at 1 June 2025, so days of 2025 lose their year
 * and others keep it.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  clockText,
  eventBuyText,
  formatDateTime,
  formatDay,
  localizeDates,
  venueTimeParts,
} from './dates'
import { loadPolishLabels, useLabels } from './labels'

function speak(language: string) {
  // Answers with the language whatever key is asked for.
  vi.stubGlobal('localStorage', { getItem: () => language })
}

beforeEach(() => {
  // Months count from 0, so 5 is June. Only Date is faked; real timers go on running.
  vi.useFakeTimers({ now: new Date(2025, 5, 1), toFake: ['Date'] })
  speak('pl')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

// Only the written date counts: 23:30 UTC moves no day, whatever the device's zone. 30 February
// rolls over to 2 March.
test.each([
  ['2025-03-14', '14.03'],
  ['2024-03-14', '14.03.2024'],
  ['2025-03-14T23:30:00Z', '14.03'],
  ['2025-02-30', '2.03'],
  ['hello', 'hello'],
  [null, ''],
])('the day %s is %s', (value, text) => {
  expect(formatDay(value)).toBe(text)
})

// The underscore makes "no_such" an invalid language tag, so the browser throws and the value
// comes back untouched.
test.each([
  ['en', '3/14'],
  ['de', '14.3.'],
  ['fr', '14/03'],
  ['cs', '14. 3.'],
  ['no_such', '2025-03-14'],
])('in %s the same day is %s', (language, text) => {
  speak(language)
  expect(formatDay('2025-03-14').replaceAll('\u00a0', ' ')).toBe(text)
})

test('a moment shows the clock of this device', () => {
  // Built from local parts, so that the expected clock holds in whatever time zone the test runs.
  expect(formatDateTime(new Date(2025, 2, 14, 9, 5).getTime())).toBe('14.03, 09:05')
  expect(formatDateTime(new Date(2024, 2, 14, 0, 5).toISOString())).toBe('14.03.2024, 00:05')
  speak('en')
  // English alone would write 06:05 PM; the 24-hour clock is forced.
  expect(clockText(new Date(2025, 2, 14, 18, 5).getTime())).toBe('18:05')
})

test('what is no moment, or meets an unknown language, comes back as it is', () => {
  expect(formatDateTime('jutro')).toBe('jutro')
  expect(formatDateTime('')).toBe('')
  speak('no_such')
  expect(formatDateTime('2025-03-14T09:05')).toBe('2025-03-14T09:05')
})

// The dot goes only when a date follows it directly; the one before "pilne" stays.
test.each([
  ['Termin · 2025-01-07', 'Termin 7.01'],
  ['Od 2025-01-07 do 2026-01-08 · pilne', 'Od 7.01 do 8.01.2026 · pilne'],
  ['Bez dat', 'Bez dat'],
  [undefined, ''],
])('%s becomes %s', (text, localized) => {
  expect(localizeDates(text)).toBe(localized)
})

describe('the days for buying for an event', () => {
  test.each([
    ['2025-06-10', '2025-06-12', 'Kup: od 10.06 do 12.06'],
    ['2025-06-10', '2025-06-10', 'Kup do: 10.06'],
    ['2025-06-10', null, 'Kup do: 10.06'],
    [null, null, ''],
  ])('from %s to %s', async (from, to, text) => {
    setActivePinia(createPinia())
    await loadPolishLabels()
    expect(eventBuyText(useLabels(), from, to)).toBe(text)
  })
})

// Warsaw's clocks jump from 2:00 to 3:00 at 01:00 UTC that day. The minutes follow the clock's
// face, not the time gone by: 3:30 is 210.
test.each([
  ['2025-03-30T00:59:00Z', { ymd: '2025-03-30', hh: 1, mm: 59, minutes: 119 }],
  ['2025-03-30T01:30:00Z', { ymd: '2025-03-30', hh: 3, mm: 30, minutes: 210 }],
  ['2025-06-30T22:00:00Z', { ymd: '2025-07-01', hh: 0, mm: 0, minutes: 0 }],
])('at %s the clock in Warsaw shows %j', (instant, parts) => {
  expect(venueTimeParts(instant, 'Europe/Warsaw')).toEqual(parts)
})
