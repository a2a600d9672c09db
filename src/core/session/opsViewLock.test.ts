/*
 * Checks which paths count as the crew's work. The query is cut off first, so
 * /sessions/1/quote?dry=1 is as free as /sessions/1/quote, while /sessions/1/quote/more is
 * guarded.
 */
import { expect, test } from 'vitest'
import { isGuardedPath } from './opsViewLock'

test.each([
  ['/station/items/1/ready', true],
  ['/sessions/open', true],
  ['/sessions/1/quote', false],
  ['/sessions/1/quote?dry=1', false],
  ['/sessions/1/quote/more', true],
  ['/counter/sale', true],
  ['/counter/quote', false],
  ['/buffet/refills/3', true],
  ['/buffet/menu', false],
  ['/reservations/1/seat', true],
  ['/reservations/1', false],
  ['/fiscal/device/drawer', true],
  ['/menu/items/1', false],
])('a write to %s belongs to the crew: %s', (path, guarded) => {
  expect(isGuardedPath(path)).toBe(guarded)
})
