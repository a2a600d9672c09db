/*
 * Checks that a typed time gives the right offset from the event, and that the offset leads back
 * to it.
 */
import { expect, test } from 'vitest'
import { serveOffset, serveTime } from './serveTimes'

test.each([
  ['20:00', '19:00', -60],
  ['20:00', '17:00', -180],
  ['20:00', '16:30', 1230],
  ['23:00', '01:00', 120],
  ['01:00', '23:30', -90],
  ['01:00', '02:00', 60],
  ['20:00', '', null],
  ['', '19:00', null],
])(
  'at an event at %s, a dish for %s is served %s minutes after its time',
  (event, typed, offset) => {
    expect(serveOffset(event, typed)).toBe(offset)
    // The way back has to cross midnight too: 23:00 and 120 minutes give 01:00.
    if (offset !== null) expect(serveTime(event, { serveOffsetMin: offset })).toBe(typed)
  },
)
