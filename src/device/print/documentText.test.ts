/*
 * Checks that only a complete ISO day, with or without spaces around it, is turned around for
 * print.
 */
import { expect, test } from 'vitest'
import { isoDateToDotted } from './documentText'

test.each([
  ['2024-12-31', '31.12.2024'],
  [' 2024-03-05 ', '05.03.2024'],
  ['31.12.2024', '31.12.2024'],
  ['2024-1-5', '2024-1-5'],
  ['2024-03-05T10:00', '2024-03-05T10:00'],
])('the day %s prints as %s', (text, printed) => {
  expect(isoDateToDotted(text)).toBe(printed)
})
