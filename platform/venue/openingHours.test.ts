/*
 * Checks the opening hours from two sides: hoursStatus called directly on a demo venue, and the
 * endpoints as guests, crew and bookings meet them. The clock is faked throughout, with moments
 * given in UTC and expectations in Warsaw time. Most cases sit near midnight or a closing time,
 * where an evening belongs to the day before.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { HoursException, HoursStatus } from '../../src/venue/hours/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { newVenue } from '../server/world.ts'
import { hoursStatus, openingHoursOf } from './openingHours.ts'

// Runs after a failed test too, so a frozen clock never leaks into the next one.
afterEach(() => vi.useRealTimers())

type NewException = Omit<HoursException, 'id'>

/** What the demo's hours say; Warsaw is an hour ahead of these moments. */
function statusAt(moment: string, exceptions: NewException[] = []) {
  const venue = newVenue('Demo')
  openingHoursOf(venue).exceptions = exceptions.map((one) => ({ ...one, id: one.startDate }))
  // The clock has to be set before hoursStatus, which reads the current time itself.
  vi.useFakeTimers({ now: new Date(moment) })
  const { status, until, nextOpen } = hoursStatus(venue)
  // One value serves both cases: the closing time when open, else the next opening. A reserved day
  // has neither.
  return [status, until ?? nextOpen]
}

// On Fridays the venue is open until one in the morning.
test.each([
  ['2026-03-06T21:59:00Z', 'open', '01:00'],
  ['2026-03-06T23:59:00Z', 'open', '01:00'],
  ['2026-03-07T00:00:00Z', 'closed', '10:00'],
  ['2026-03-08T22:00:00Z', 'closed', '10:00'],
])('at %s the venue is %s', (moment, status, next) => {
  // Friday 23:59Z is 00:59 in Warsaw, so the venue is still open; a minute later it is 01:00 and
  // closed, as the closing time itself is outside the interval. Sunday 22:00Z is 23:00, and the
  // next opening is Monday's.
  expect(statusAt(moment)).toEqual([status, next])
})

test('exceptions go before the week, but the night before still comes to its end', () => {
  const holiday = { startDate: '2026-03-07', endDate: '2026-03-08', type: 'closed' } as const
  // It is already 00:30 on the holiday, but Friday's interval runs until 01:00.
  expect(statusAt('2026-03-06T23:30:00Z', [holiday])).toEqual(['open', '01:00'])
  // Both weekend days are closed, so the next opening is two days ahead and comes with its date.
  expect(statusAt('2026-03-07T12:00:00Z', [holiday])).toEqual(['closed', '09.03 10:00'])

  const party = { startDate: '2026-03-07', type: 'reserved' } as const
  expect(statusAt('2026-03-07T12:00:00Z', [party])).toEqual(['reserved', undefined])

  const lateDay = { opensAt: '16:00', closesAt: '02:00' }
  const type = 'custom'
  const changed = { startDate: '2026-03-07', type, intervals: [lateDay] } satisfies NewException
  expect(statusAt('2026-03-07T12:00:00Z', [changed])).toEqual(['closed', '16:00'])
  // This is 01:30 on Sunday, still inside the changed Saturday that ends at 02:00.
  expect(statusAt('2026-03-08T00:30:00Z', [changed])).toEqual(['open', '02:00'])
})

test('guests, the crew and bookings follow the hours that the owner sets', async () => {
  // Only Date is faked, so real timers keep running while the calls are awaited.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T12:00:00Z') })
  const owner = openBrowser()
  await owner.signIn('owner')
  const weekly = [0, 1, 2, 3, 4, 5, 6].flatMap((dayOfWeek) => [
    { dayOfWeek, opensAt: '10:00', closesAt: '15:00' },
    { dayOfWeek, opensAt: '17:00', closesAt: '02:00' },
  ])
  await owner.call('PUT /venue/hours', { weekly })
  const seenAt = async (moment: string) => {
    vi.setSystemTime(moment)
    const guests = await owner.call<{ status: HoursStatus }>('GET /venue/hours/service')
    const crew = await owner.call<HoursStatus>('GET /venue/hours/status')
    return [guests.data.status.status, crew.data.status]
  }
  expect(await seenAt('2026-03-04T12:00:00Z')).toEqual(['open', 'open'])
  // Here it is 16:00 in Warsaw, in the break between the two intervals.
  expect(await seenAt('2026-03-04T15:00:00Z')).toEqual(['closed', 'closed'])
  expect(await seenAt('2026-03-05T00:30:00Z')).toEqual(['open', 'open'])

  const dinner = { tableId: 'sala-1', partySize: 2, guestName: 'Anna', guestPhone: '601 202 303' }
  const book = () =>
    owner.call('POST /reservations', { ...dinner, startAt: '2026-03-05T18:00:00.000Z' })
  const holiday = { startDate: '2026-03-05', type: 'closed' }
  // A custom day without intervals is refused, so it never gets stored.
  const forgotten = { ...holiday, type: 'custom', intervals: [] }
  expect(await owner.call('POST /venue/hours/exceptions', forgotten)).toMatchObject({
    error: 'HOURS_EXCEPTION_EMPTY',
  })
  const { data } = await owner.call<HoursException>('POST /venue/hours/exceptions', holiday)
  expect(await book()).toMatchObject({ error: 'RES_OUTSIDE_HOURS' })
  expect(await seenAt('2026-03-05T10:00:00Z')).toEqual(['closed', 'closed'])
  await owner.call(`DELETE /venue/hours/exceptions/${data.id}`)
  // The very same booking, 19:00 in Warsaw, goes through once the holiday is deleted.
  expect(await book()).toMatchObject({ error: null })
})
