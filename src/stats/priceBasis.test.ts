/*
 * Checks how the venues of a network are reduced to one VAT status, and which note tells people
 * how to read the amounts.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { basisNote, basisSource } from './priceBasis'
import type { NetworkReport, NetworkVenue, VatStatus } from './records'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * Gives only the two fields by which a venue is judged here; the cast spares the others.
 */
const venue = (vatStatus: VatStatus, priceBasisSwitchable = true) =>
  ({ vatStatus, priceBasisSwitchable }) as NetworkVenue

// An unknown status outweighs a venue without VAT, but only if that unknown venue could switch its
// basis.
test.each([
  ['one venue that nobody knows', [venue('exempt', false), venue(null)], null],
  ['one without VAT', [venue('active'), venue('notregistered', false)], 'notregistered'],
  ['all with VAT', [venue('active'), venue('active')], 'active'],
])('a network with %s is judged as a whole', (_, venues, vatStatus) => {
  const report = { priceBasis: 'net', priceBasisSwitchable: true, venues } as NetworkReport
  expect(basisSource({ tab: 'network', report })?.vatStatus).toBe(vatStatus)
})

// Where the basis can be switched, it alone picks the note. Otherwise the VAT status does, and
// without a source the text is empty.
test.each([
  [{ priceBasis: 'net', priceBasisSwitchable: true }, 'Kwoty netto (bez VAT)'],
  [{ priceBasis: 'gross', priceBasisSwitchable: true }, 'Kwoty brutto (z VAT)'],
  [{ priceBasis: 'gross', vatStatus: 'exempt' }, 'Lokal bez VAT — kwoty brutto'],
  [{ priceBasis: 'gross', vatStatus: 'active' }, 'Kwoty brutto'],
  [undefined, ''],
] as const)('amounts given as %j are told to be "%s"', (source, note) => {
  expect(basisNote(useLabels(), source)).toBe(note)
})
