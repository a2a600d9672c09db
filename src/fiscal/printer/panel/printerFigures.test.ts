/*
 * Checks the panel's pure helpers for dates, differences, VAT letters and clock texts. Each case
 * passes its date or moment in, so results don't hang on the day the tests run.
 */
import { expect, test } from 'vitest'
import {
  isInspectionSoon,
  isMatch,
  isPeriod,
  previousMonth,
  printerMoment,
  vatLetterText,
} from './printerFigures'

test('the month before January is December of the year before', () => {
  expect(previousMonth('2027-01-01')).toEqual({ from: '2026-12-01', to: '2026-12-31' })
  expect(previousMonth('2028-03-31')).toEqual({ from: '2028-02-01', to: '2028-02-29' })
})

test.each([
  ['2027-01-09', '2027-01-10', true],
  ['2027-01-10', '2027-01-09', false],
  ['2027-01-10', '2027-01-10', true],
  ['', '2027-01-10', false],
])('from "%s" to "%s" is a period: %s', (from, to, is) => {
  expect(isPeriod({ from, to })).toBe(is)
})

test.each([
  [0.004, true],
  [0.005, false],
  [-0.005, false],
  [null, true],
])('printer and system that differ by %j agree: %s', (difference, agrees) => {
  expect(isMatch(difference)).toBe(agrees)
})

// A rate of 0 is falsy and leaves the bare letter, while the text "0,00" is truthy and prints as 0
// %.
test.each([
  ['A', 23, 'A 23\u00a0%'],
  ['B', '8,00', 'B 8\u00a0%'],
  ['D', 0, 'D'],
  ['D', '0,00', 'D 0\u00a0%'],
  ['E', undefined, 'E'],
  ['E', '', 'E'],
])('the letter %s with the rate %j reads "%s"', (letter, rate, text) => {
  expect(vatLetterText(letter, rate)).toBe(text)
})

test('the printer’s clock is read digit by digit', () => {
  expect(printerMoment('2025-03-14 19:40')).toMatch(/14\.0?3\.2025, 19:40/)
  // The "Z" is ignored: hours are copied from the text and never shifted to a time zone.
  expect(printerMoment('2025-03-14T07:05:00Z')).toMatch(/, 07:05$/)
  expect(printerMoment('2025-03-14')).toMatch(/^14\.0?3\.2025$/)
  expect(printerMoment('wczoraj')).toBe('wczoraj')
})

test.each([
  ['2027-02-01', true],
  ['2027-02-02', false],
  ['2026-12-01', true],
  [undefined, false],
])('on 2 January, an inspection due %s is near: %s', (date, isNear) => {
  // From 2 January to 1 February is exactly 30 days, which still counts; 2 February makes 31.
  expect(isInspectionSoon(date, Date.parse('2027-01-02T00:00:00Z'))).toBe(isNear)
})
