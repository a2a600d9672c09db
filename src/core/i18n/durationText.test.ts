/*
 * Checks that a part of zero is left out, unless nothing else would remain.
 */
import { expect, test } from 'vitest'
import { durationText } from './durationText'

test.each([
  [135, '2 godz. 15 min'],
  [120, '2 godz.'],
  [45, '45 min'],
  [0, '0 min'],
])('%i minutes: %s', (minutes, text) => {
  expect(durationText(minutes, { UNIT_HOURS: 'godz.', UNIT_MIN: 'min' })).toBe(text)
})
