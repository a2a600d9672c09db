import { afterEach, expect, test, vi } from 'vitest'
import { newVenue } from '../server/world.ts'
import { hoursStatus } from './openingHours.ts'

afterEach(() => vi.useRealTimers())

// On Fridays the venue is open until one in the morning; Warsaw is an hour ahead of these times.
test.each([
  ['2026-03-06T21:59:00Z', 'open', '01:00'],
  ['2026-03-06T23:59:00Z', 'open', '01:00'],
  ['2026-03-07T00:00:00Z', 'closed', '10:00'],
  ['2026-03-08T22:00:00Z', 'closed', '10:00'],
])('at %s the venue is %s', (moment, status, next) => {
  vi.useFakeTimers({ now: new Date(moment) })
  const hours = hoursStatus(newVenue('Demo'))
  expect([hours.status, hours.until ?? hours.nextOpen]).toEqual([status, next])
})
