/*
 * Checks who gets in where, in two ways. The first tests call checkVenueAccess directly on a new
 * venue whose working day or device book was changed beforehand, and look at whether it throws and
 * with which code. The later ones sign people in through test browsers and send whole requests, so
 * role limits and device pairing are tried together with the endpoints behind them. Browsers
 * opened with the same world share its state, which lets two people act on one venue.
 */
import { expect, test } from 'vitest'
import type { VenueRole } from '../../src/core/session/roles.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { newMembership, newVenue, type Venue } from '../server/world.ts'
import { checkVenueAccess } from './access.ts'
import { deviceBookOf } from './devices.ts'
import { workingDayOf } from './workingDay.ts'

const lunch = { id: 'lunch', name: 'Lunch', time: '15:00' }

/**
 * Each entry changes the venue's state objects in place, because checkVenueAccess reads the same
 * objects back by venue.
 */
const evenings = {
  'an open evening': () => {},
  'a closed day': (venue: Venue) => Object.assign(workingDayOf(venue), { open: false }),
  'a lunch left running': (venue: Venue) =>
    Object.assign(workingDayOf(venue), { open: false, carriedOpen: [lunch] }),
  'locked devices': (venue: Venue) => Object.assign(deviceBookOf(venue), { lockEnabled: true }),
}

function ask(role: VenueRole, path: string, evening: keyof typeof evenings, opensDay = false) {
  const venue = newVenue('Demo')
  evenings[evening](venue)
  // The device book has no entry for this key, so under the lock it counts neither as a company
  // device nor as one with a grant.
  const headers = new Headers({ 'X-Device-Key': 'own-phone' })
  checkVenueAccess({ path, headers }, { ...newMembership(venue, role), opensDay })
}

// '/schedule/members' starts with the same letters as the open '/schedule/me' but is refused,
// since a place covers just itself and what follows it after a slash.
test.each([
  ['a closed day', 'waiter', '/sessions/floor', 'OUTSIDE_HOURS'],
  ['a closed day', 'kitchen', '/station/queue', 'OUTSIDE_HOURS'],
  ['a closed day', 'courier', '/delivery/queue', 'OUTSIDE_HOURS'],
  ['a lunch left running', 'waiter', '/sessions/floor', 'OUTSIDE_HOURS'],
  ['locked devices', 'waiter', '/sessions/floor', 'DEVICE_NOT_ALLOWED'],
  ['locked devices', 'waiter', '/schedule/members', 'DEVICE_NOT_ALLOWED'],
] as const)('on %s a %s at %s hears %s', (evening, role, path, code) => {
  // Given a string, toThrow looks for it within the error's message, so the code has to be part of
  // what the Refusal says.
  expect(() => ask(role, path, evening)).toThrow(code)
})

// The rows pass for different reasons: '/delivery/ready' is open round the clock,
// '/reservations/day' is no evening work, the station goes on for the carried lunch, and managers
// and owners are stopped by neither the hours nor the lock.
test.each([
  ['an open evening', 'waiter', '/sessions/floor'],
  ['a closed day', 'courier', '/delivery/ready'],
  ['a closed day', 'waiter', '/reservations/day'],
  ['a closed day', 'waiter', '/venue/presence'],
  ['a closed day', 'manager', '/sessions/floor'],
  ['a closed day', 'owner', '/sessions/floor'],
  ['a lunch left running', 'kitchen', '/station/queue'],
  ['locked devices', 'waiter', '/venue/devices/pair'],
  ['locked devices', 'waiter', '/schedule/me/shifts'],
  ['locked devices', 'owner', '/sessions/floor'],
] as const)('on %s a %s may use %s', (evening, role, path) => {
  expect(() => ask(role, path, evening)).not.toThrow()
})

test('a waiter who holds the key gets in to open the day', () => {
  // The same request without opensDay is refused with OUTSIDE_HOURS in the first table.
  expect(() => ask('waiter', '/sessions/floor', 'a closed day', true)).not.toThrow()
})

test.each([
  'GET /stats/live',
  'POST /venue/hours/service/close',
  'POST /restock/decisions/all',
  'POST /venue/fiscal-emergency',
  'POST /venue/support/request',
  'POST /venue/staff/somebody/locate',
])('%s is for owners and managers', async (request) => {
  const waiter = openBrowser()
  const manager = openBrowser({ world: waiter.world })
  await waiter.signIn('waiter')
  await manager.signIn('manager')
  const body = { choice: 'tomorrow' }
  expect(await waiter.call(request, body)).toMatchObject({ status: 403, error: 'FORBIDDEN' })
  expect(await manager.call(request, body)).toMatchObject({ status: 200 })
})

test('nobody guesses a pairing code, and a new one lets the person in', async () => {
  const waiter = openBrowser({ headers: { 'X-Device-Key': 'own-phone' } })
  await waiter.signIn('waiter')
  const lock = async () => (await waiter.simulate('/device-lock', { on: true })) as { code: string }
  const pair = async (code: string) =>
    (await waiter.call('POST /venue/devices/pair', { code })).error

  const { code } = await lock()
  // Codes start at 100000, so this one can't be right by chance. The count is 0 to 9 before these
  // ten tries, which is still below the limit.
  for (let tries = 0; tries < 10; tries++) expect(await pair('000000')).toBe('PAIRING_CODE_INVALID')
  // The limit is checked before the code is compared, so even the right code comes too late for
  // this person.
  expect(await pair(code)).toBe('PAIRING_TOO_MANY_TRIES')

  // Wrong tries are counted by person, so the same code still works for somebody else.
  const colleague = openBrowser({ world: waiter.world, headers: { 'X-Device-Key': 'a-tablet' } })
  await colleague.signIn('bar')
  expect(await colleague.call('POST /venue/devices/pair', { code })).toMatchObject({ error: null })

  expect(await pair((await lock()).code)).toBeNull()
})
