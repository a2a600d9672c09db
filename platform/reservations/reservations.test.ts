/*
 * Checks the booking rules from outside, through calls that a signed-in waiter's browser makes to
 * the endpoints. openBook gives each test its helpers to book, to list a day and to read a table's
 * status. Start times lie two days ahead on the Warsaw clock, apart from one deliberately in the
 * past, so that the hour of the test run doesn't decide the result.
 */
import { expect, test } from 'vitest'
import type { Reservation } from '../../src/floor/records.ts'
import type { FloorAvailabilityRoom } from '../../src/reservations/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { venueDay } from '../venue/clock.ts'

const day = 86_400_000

/** At this hour of the venue's clock, two days on: who books late tonight comes tomorrow. */
function inTwoDaysAt(time: string): string {
  const date = venueDay({ timeZone: 'Europe/Warsaw' }, new Date(Date.now() + 2 * day))
  const asUtc = new Date(`${date}T${time}:00Z`)
  const wall = asUtc.toLocaleString('sv-SE', { timeZone: 'Europe/Warsaw' })
  // Reads the wanted time as UTC, sees what Warsaw shows then, and takes the difference off. At
  // two hours ahead, 18:00Z shows as 20:00, and 2 × 18 − 20 gives 16:00Z, which is 18:00 in
  // Warsaw.
  return new Date(2 * asUtc.getTime() - Date.parse(`${wall.replace(' ', 'T')}Z`)).toISOString()
}

async function openBook() {
  const waiter = openBrowser()
  await waiter.signIn('waiter')
  const book = (tableId: string, startAt: string, more?: object) =>
    waiter.call('POST /reservations', {
      tableId,
      startAt,
      partySize: 2,
      guestName: 'Anna',
      guestPhone: '601 202 303',
      ...more,
    })
  const dayOf = async (startAt: string) => {
    const date = venueDay({ timeZone: 'Europe/Warsaw' }, new Date(startAt))
    return (await waiter.call<Reservation[]>(`GET /reservations/day?date=${date}`)).data
  }
  const statusOf = async (tableId: string, at: string) => {
    const path = `GET /reservations/floor-availability?at=${encodeURIComponent(at)}`
    const { data } = await waiter.call<FloorAvailabilityRoom[]>(path)
    return data.flatMap(({ tables }) => tables).find(({ id }) => id === tableId)?.status
  }
  return { waiter, book, dayOf, statusOf }
}

test('of two who book a table at once one gets it, however much the other insists', async () => {
  const { book, dayOf } = await openBook()
  const startAt = inTwoDaysAt('18:00')
  // Both calls are sent before either is answered. Sorting compares null as the text "null", which
  // comes after the capitals of the error code.
  const replies = await Promise.all([book('sala-1', startAt), book('sala-1', startAt)])
  expect(replies.map(({ error }) => error).sort()).toEqual(['SCAN_TABLE_BUSY', null])
  expect(await book('sala-1', startAt, { force: true })).toMatchObject({ error: 'SCAN_TABLE_BUSY' })
  expect(await dayOf(startAt)).toHaveLength(1)
})

test('a table is free again once its guests have left and it is clean', async () => {
  const { book, statusOf } = await openBook()
  await book('sala-1', inTwoDaysAt('18:00'))
  // The booking runs to 19:30 and cleaning to 19:40. Guests at 16:15 would be done by 17:55, but
  // those at 16:25 only by 18:05.
  const statuses = ['16:15', '16:25', '18:00', '19:35', '19:40'].map((time) =>
    statusOf('sala-1', inTwoDaysAt(time)),
  )
  expect(await Promise.all(statuses)).toEqual(['free', 'soon', 'reserved', 'reserved', 'free'])
})

test('a new phone number leaves the booking as long as it was', async () => {
  const { waiter, dayOf } = await openBook()
  // A simulated guest books for 120 minutes while the setting says 90, so an end worked out anew
  // would show. The start also carries the seconds of the present moment, which the body below
  // sets to zero.
  const { startAt, endAt, id } = (await waiter.simulate('/guest/book', {
    inMinutes: 2 * 24 * 60,
  })) as Reservation
  const body = { startAt: `${startAt.slice(0, 16)}:00Z`, partySize: 2, guestPhone: '600 300 100' }
  await waiter.call(`PATCH /reservations/${id}`, body)
  expect(await dayOf(startAt)).toMatchObject([{ startAt, endAt, guestPhone: '600 300 100' }])
})

test('an hour at which nobody is there is booked only by whoever means it', async () => {
  const { book } = await openBook()
  expect(await book('sala-1', inTwoDaysAt('04:00'))).toMatchObject({ error: 'RES_OUTSIDE_HOURS' })
  // The refused call before this one stored nothing, so the table is still free.
  expect(await book('sala-1', inTwoDaysAt('04:00'), { force: true })).toMatchObject({ error: null })
  const lastWeek = new Date(Date.now() - 7 * day).toISOString()
  expect(await book('sala-1', lastWeek)).toMatchObject({ error: 'RES_IN_PAST' })
})

test('guests come a little later at their own table, but not at one that others have', async () => {
  const { waiter, book, dayOf } = await openBook()
  const [six, quarterPast] = [inTwoDaysAt('18:00'), inTwoDaysAt('18:15')]
  await book('sala-1', six)
  await book('sala-2', six)
  // Both bookings start at the same moment and sorting is stable, so the first is the one at
  // sala-1.
  const [first] = await dayOf(six)
  const change = (more?: object) =>
    waiter.call(`PATCH /reservations/${first?.id}`, {
      startAt: quarterPast,
      partySize: 4,
      ...more,
    })
  expect(await change({ tableId: 'sala-2' })).toMatchObject({ error: 'SCAN_TABLE_BUSY' })
  // No table is named, so the booking stays at sala-1, where only its own earlier hour overlaps.
  await change()
  expect(await dayOf(six)).toContainEqual(
    expect.objectContaining({ startAt: quarterPast, partySize: 4, tableIds: ['sala-1'] }),
  )
})
