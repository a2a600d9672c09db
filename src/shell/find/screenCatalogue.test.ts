/*
 * Checks which screens of the catalogue are left for a role once the venue's channels are applied,
 * and which screen a route leads to. The tests share one piece of state, `venueChannels.value`,
 * which is read at the moment of each call, so a test has to set it before it asks for titles.
 * Each change swaps in a whole new object and leaves `everything` untouched.
 */
import { beforeEach, expect, test } from 'vitest'
import { defaultChannels, venueChannels, type VenueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { navCatalogue } from './navCatalogue'
import { findNavEntry, navEntriesForRole } from './screenCatalogue'
import { normalizeSearchText } from './searchText'

const titles = (role: VenueRole) => navEntriesForRole(role).map(({ labelKey }) => labelKey)

/** What the owner, who may see every screen, doesn't find here. */
function hidden() {
  const shown = titles('owner')
  return navCatalogue.map(({ labelKey }) => labelKey).filter((title) => !shown.includes(title))
}

/**
 * Stock and events aren't switched on here because the defaults already include them: a default
 * venue, tested below, doesn't miss their screens.
 */
const everything: VenueChannels = {
  ...defaultChannels,
  inNetwork: true,
  buffetEnabled: true,
  tableQrMode: 'static',
  selfServiceEnabled: true,
  drawerAvailable: true,
}

// Undoes what the previous test assigned; without it the results would depend on the order of the
// tests.
beforeEach(() => {
  venueChannels.value = everything
})

test('a venue that has everything offers each role its screens', () => {
  const counts = (['owner', 'manager', 'kitchen', 'bar', 'waiter', 'supply'] as const).map(
    (role) => titles(role).length,
  )
  // In the order of the roles above. A screen added to the catalogue raises the count of each role
  // that may see it, so these numbers change along with it.
  expect(counts).toEqual([77, 50, 25, 20, 12, 27])
  expect(titles('courier')).toEqual([
    'DESK_TITLE',
    'WORKTIME_TITLE',
    'RESERVATIONS_TITLE',
    'ME_TITLE',
    'SETTINGS_TITLE',
    'ACCOUNT_TITLE',
  ])
  expect(navEntriesForRole(null)).toEqual([])
})

test('the set-up wizard disappears once the venue is set up', () => {
  const before = titles('owner')
  venueChannels.value = { ...everything, onboardingDone: true }
  expect(titles('owner')).toEqual(before.filter((title) => title !== 'SETUP_TITLE'))
})

test('what few venues have is hidden until the venue says that it has it', () => {
  venueChannels.value = defaultChannels
  expect(hidden()).toEqual([
    'GO_TITLE',
    'TRANSFER_TITLE',
    'NAV_BUFFET',
    'BUFFET_MENU_TITLE',
    'PRINTER_REPORTS_TITLE',
    'QR_TITLE',
    'KIOSK_LIST_TITLE',
  ])
})

test('a venue without stock and events is spared their screens', () => {
  venueChannels.value = { ...everything, stockTrackingEnabled: false, eventsEnabled: false }
  // `GO_TITLE` and `TRANSFER_TITLE` are missing here although the venue is in a network, and also
  // in a default venue that does have stock: a single unmet need is enough to hide a screen.
  expect(hidden()).toEqual([
    'PRODUCTS_TITLE',
    'NAV_SHOPPING',
    'STOCKTAKE_TITLE',
    'NAV_ORDERS',
    'GO_TITLE',
    'TRANSFER_TITLE',
    'PROMO_TITLE',
    'NAV_AVAILABILITY',
    'RESTOCK_TITLE',
    'EVENTS_TITLE',
  ])
})

// An exact match comes first, so `?tab=devices` gets a screen of its own, while `?tab=courier`
// falls back to the plain path. An unknown route gives null, which `?.labelKey` turns into
// undefined.
test.each([
  ['/owner/hardware?tab=devices', 'DEV_TITLE'],
  ['/owner/hardware', 'HW_TITLE'],
  ['/stats?view=labor', 'STATS_TITLE'],
  ['/owner/hours?tab=courier', 'HOURS_TITLE'],
  ['/settings', 'SETTINGS_TITLE'],
  ['/recipes?tab=dishes', 'RECIPES_TITLE'],
  ['/owner/sales-counter', undefined],
])('%s belongs to %s', (route, title) => {
  expect(findNavEntry(route)?.labelKey).toBe(title)
})

test('the phrases of the catalogue are written as they are compared', () => {
  const phrases = navCatalogue.flatMap(({ words }) => words)
  // Normalizing must change nothing: 'Kody QR' would fail here, since it becomes 'kody qr'.
  expect(phrases.map(normalizeSearchText)).toEqual(phrases)
})
