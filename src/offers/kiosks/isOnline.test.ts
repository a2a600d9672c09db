/*
 * Pins the edge of the silence: 179 seconds still count as online, exactly 180 don't.
 */
import { expect, test } from 'vitest'
import { isOnline } from './isOnline'

test.each([
  ['2027-01-02T18:00:01Z', true],
  ['2027-01-02T18:00:00Z', false],
  [null, false],
])('a tablet last seen at %s: online at 18:03 %s', (lastSeenAt, online) => {
  expect(isOnline({ lastSeenAt }, Date.parse('2027-01-02T18:03:00Z'))).toBe(online)
})
