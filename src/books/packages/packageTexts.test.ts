/*
 * Checks the size texts around the step from kB to MB, and the months on offer.
 */
import { expect, test } from 'vitest'
import { offeredMonths, sizeText } from './packageTexts'

test.each([
  [300, '1 kB'],
  [1_048_575, '1 024 kB'],
  [1_048_576, '1 MB'],
  [1_200_000, '1,1 MB'],
])('%i bytes are written %s', (bytes, text) => {
  // Number formatting may group digits with a non-breaking space, so any whitespace is made plain
  // first.
  expect(sizeText(bytes).replaceAll(/\s/g, ' ')).toBe(text)
})

test('the last twelve months are offered, also across the new year', () => {
  const months = offeredMonths('2027-01-31')
  expect(months).toHaveLength(12)
  expect([months[0], months[1], months[11]]).toEqual(['2027-01', '2026-12', '2026-02'])
})
