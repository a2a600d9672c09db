/*
 * Checks which paths drawerItems offers each role, in which order, and which of them are folded
 * away. The role and extra roles are passed in, while the venue's abilities come from the shared
 * venueChannels.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { defaultChannels, venueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { drawerItems } from './drawerItems'

const everything = { ...defaultChannels, buffetEnabled: true }

beforeEach(() => {
  setActivePinia(createPinia())
  // venueChannels outlives a test, and some tests replace it, so each one starts again from the
  // full set.
  venueChannels.value = everything
})

function paths(role: VenueRole, extraRoles: VenueRole[] = []) {
  // Parentheses mark the items folded away under "more", so one list shows both order and folding.
  return drawerItems(role, extraRoles).map(({ to, more }) => (more ? `(${to})` : to))
}

test('the kitchen has its work first and the rest folded away', () => {
  expect(paths('kitchen')).toEqual([
    '/desk',
    '/availability',
    '/recipes',
    '/prep',
    '/prep?stock=1',
    '/writeoffs',
    '/worktime',
    '/me',
    '(/purchases)',
    '(/buffet)',
    '(/supplies)',
    '(/history)',
    '(/admin/reservations)',
  ])
})

test('a venue without stock, buffet and reservations trims the lists', () => {
  venueChannels.value = {
    ...defaultChannels,
    stockTrackingEnabled: false,
    reservationsEnabled: false,
  }
  expect(paths('bar')).toEqual([
    '/desk',
    '/recipes',
    '/prep',
    '/prep?stock=1',
    '/writeoffs',
    '/worktime',
    '/me',
    '(/supplies)',
    '(/history)',
    '(/receipts)',
  ])
  // The same trimmed venue still applies: supply keeps its panel and loses only what depends on
  // the missing channels.
  expect(paths('supply')).toEqual(['/supply', '/writeoffs', '/supplies', '/worktime', '/me'])
})

test('a courier has deliveries and no desk', () => {
  expect(paths('courier')).toEqual([
    '/courier',
    '/admin/reservations',
    '/writeoffs',
    '/worktime',
    '/me',
  ])
})

test('a waiter who helps with supply finds its panel on top', () => {
  // Only the top is compared: the extra role's panel comes before the waiter's own desk.
  expect(paths('waiter', ['supply']).slice(0, 3)).toEqual(['/supply', '/desk', '/writeoffs'])
})

test('a venue without tables offers the waiter no reservations', () => {
  venueChannels.value = { ...everything, tableQrMode: 'no_tables' }
  expect(paths('waiter')).not.toContain('/admin/reservations')
})
