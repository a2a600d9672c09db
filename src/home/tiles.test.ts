/*
 * Checks which tiles the home pages offer in different kinds of venue, without drawing anything.
 * `pathsIn` joins the addresses from all four builders into one list, and most checks compare such
 * lists. A new tile that hangs on a setting belongs in the table below, and its address has to be
 * known to the navigation.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { useLabels } from '@/core/i18n/labels'
import { defaultChannels, type VenueChannels } from '@/core/session/channels'
import { findNavEntry } from '@/shell/find/screenCatalogue'
import { managerTiles } from './managerTiles'
import { ownerConfigTiles, ownerManageTiles } from './ownerTiles'
import { supplyTileGroups } from './supplyTiles'

// A fresh Pinia for each test keeps store state from passing between them.
beforeEach(() => setActivePinia(createPinia()))

function pathsIn(change: Partial<VenueChannels>) {
  const labels = useLabels()
  // The change is laid over the defaults, so `pathsIn({})` gives the usual venue.
  const channels = { ...defaultChannels, ...change }
  const tiles = [
    managerTiles(labels, channels),
    ...supplyTileGroups(labels, channels).map((group) => group.tiles),
    ownerManageTiles(labels, channels),
    ownerConfigTiles(labels, channels),
  ]
  return tiles.flat().map(({ to }) => to)
}

test.each<[venue: string, Partial<VenueChannels>, gone: string[], added: string[]]>([
  [
    'without tables',
    { tableQrMode: 'no_tables' },
    ['/admin/reservations', '/owner/reservations', '/admin/floor'],
    [],
  ],
  ['with codes on its tables', { tableQrMode: 'static' }, ['/owner/poster'], ['/owner/qr']],
  ['that takes no reservations now', { reservationsEnabled: false }, ['/admin/reservations'], []],
  [
    'without a stock',
    { stockTrackingEnabled: false, inNetwork: true },
    ['/restock', '/shopping', '/orders', '/owner/promo'].concat([
      '/products',
      '/availability',
      '/stocktake',
      '/warehouses',
    ]),
    [],
  ],
  ['of a network', { inNetwork: true }, [], ['/stock-transfers', '/owner/group-order']],
  [
    'without kitchen and events',
    { hasKitchen: false, eventsEnabled: false },
    ['/prep', '/events'],
    [],
  ],
  [
    'with a buffet and a cash drawer',
    { buffetEnabled: true, drawerAvailable: true },
    [],
    ['/buffet', '/manager/printer'],
  ],
])('a venue %s has the tiles that are of use there', (_venue, change, gone, added) => {
  const usual = pathsIn({})
  const paths = pathsIn(change)
  // Order counts in `toEqual`: expected addresses follow the builders, so '/restock' from the
  // manager's tiles precedes '/shopping' from supply.
  expect(usual.filter((to) => !paths.includes(to))).toEqual(gone)
  expect(paths.filter((to) => !usual.includes(to))).toEqual(added)
})

test('once the venue is set up, its configuration begins with the venue itself', () => {
  const first = (setupDone: boolean) =>
    ownerConfigTiles(useLabels(), defaultChannels, setupDone)[0]?.to
  // Being set up removes two tiles, start and setup.
  expect([first(false), first(true)]).toEqual(['/owner/start', '/owner/venue'])
})

test('every tile leads to a screen that the navigation knows; from other addresses people come back home', () => {
  // Two venues are joined because the code page and the poster exclude each other; one venue could
  // never show every tile.
  const everything = pathsIn({
    inNetwork: true,
    buffetEnabled: true,
    drawerAvailable: true,
  }).concat(pathsIn({ tableQrMode: 'static' }))
  // Comparing with an empty list makes a failure name the unknown addresses.
  expect(everything.filter((to) => !findNavEntry(to))).toEqual([])
})
