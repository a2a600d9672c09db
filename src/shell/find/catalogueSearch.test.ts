/*
 * Checks the search by typed text and the list of settings for a role against the real catalogues
 * and the Polish labels. The venue's channels are shared state that the last test changes, so they
 * are set anew before each test, as is the Pinia store.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { defaultChannels, venueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { hitLabelKey, searchNavCatalogue } from './catalogueSearch'
import { settingsEntriesForRole } from './settingsForRole'

beforeAll(loadPolishLabels)
beforeEach(() => {
  setActivePinia(createPinia())
  venueChannels.value = {
    ...defaultChannels,
    tableQrMode: 'static',
    inNetwork: true,
    buffetEnabled: true,
    selfServiceEnabled: true,
    drawerAvailable: true,
  }
})

const found = (text: string) => searchNavCatalogue(text, 'owner', useLabels()).map(hitLabelKey)

test.each([
  ['vat', ['MBULK_TAB_VAT', 'RR_INVOICE_TITLE', 'PRINTER_SETUP_TITLE']],
  [
    'pokaż mi magazyn',
    ['PRODUCTS_TITLE', 'SBULK_TITLE', 'PARAMS_STOCK_TRACKING', 'IBULK_TAB_STOCK'],
  ],
  ['napiw', ['PARAMS_TIP_TITLE', 'RES_EPAPER_AHEAD']],
  ['e papier', ['DEV_TITLE', 'PARAMS_EPAPER_TITLE', 'RES_EPAPER_AHEAD']],
])('"%s" finds %j', (text, keys) => {
  // Further hits may stand among the expected ones in any order; only the first place is fixed.
  expect(found(text)).toEqual(expect.arrayContaining(keys))
  expect(found(text)[0]).toBe(keys[0])
})

// A bare command verb, a single letter and blanks leave no word of two letters or more to search
// for.
test.each(['pokaż', 'v', '   '])('"%s" asks for nothing', (text) => {
  expect(found(text)).toEqual([])
})

// These counts hold for the channels set above and change with the settings catalogue.
test.each<[VenueRole, number]>([
  ['owner', 84],
  ['manager', 14],
  ['kitchen', 7],
  ['supply', 9],
  ['courier', 6],
])('the %s reaches %i settings', (role, count) => {
  expect(settingsEntriesForRole(role)).toHaveLength(count)
})

test('a setting goes with what the venue lacks', () => {
  venueChannels.value = { ...venueChannels.value, drawerAvailable: false, buffetEnabled: false }
  const keys = settingsEntriesForRole('owner').map(({ key }) => key)
  expect(keys).not.toContain('PRINTER_CASH_TITLE')
  expect(keys).not.toContain('BUFFET_FORECAST_DAYS')
  // Shows that the rest of the list is still there.
  expect(keys).toContain('PARAMS_PAGERS')
})
