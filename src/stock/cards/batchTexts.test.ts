/*
 * Checks the texts that a stock card shows for one batch: its price with the note below, its
 * source and its expiry state. Price cases are laid over a batch without prices or dates, so a row
 * names just what matters to it. The Polish labels are loaded first, because the expected texts
 * are the Polish ones.
 */
import { beforeAll, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { StockBatch } from '../records'
import { batchExpiry, batchPrice, batchSource } from './batchTexts'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const bare: StockBatch = {
  id: 'batch',
  purchaseDate: null,
  qty: 3,
  initialQty: 10,
  unitGross: null,
  unitNet: null,
  unitPrice: null,
  vatCode: null,
  vatRate: null,
  vatAssumed: false,
  expiryDate: null,
  sourceKind: 'wz',
  sourceName: null,
}

test.each<[string, Partial<StockBatch>, string, string]>([
  ['no price', {}, '—', ''],
  ['prices left out', { unitPrice: undefined, unitGross: undefined }, '—', ''],
  ['an old price', { unitPrice: 5 }, '5,00\u00a0zł', 'sprzed rozdzielenia netto/brutto'],
  [
    'a rate',
    { priceBasis: 'gross', unitGross: 12.3, unitNet: 11.39, vatCode: 'B', vatRate: 8 },
    '12,30\u00a0zł',
    'netto 11,39\u00a0zł · VAT 8%',
  ],
  [
    'an exemption',
    { priceBasis: 'net', unitGross: 10, unitNet: 10, vatCode: 'zw' },
    '10,00\u00a0zł',
    'netto 10,00\u00a0zł · VAT zw',
  ],
  [
    'a farmer',
    { priceBasis: 'net', unitGross: 10.7, unitNet: 10, vatCode: 'rr7', vatRate: 7 },
    '10,70\u00a0zł',
    'netto 10,00\u00a0zł · RR 7%',
  ],
  [
    'no VAT',
    { priceBasis: 'gross', unitGross: 4, unitNet: 4, vatCode: 'none', vatRate: 0 },
    '4,00\u00a0zł',
    'bez VAT',
  ],
  ['no basis', { unitGross: 4, unitNet: 3.7, vatRate: 8 }, '4,00\u00a0zł', '8%'],
])('a batch with %s', (_, given, price, note) => {
  expect(batchPrice(useLabels(), { ...bare, ...given })).toEqual({ price, note })
})

test.each([
  ['transfer', 'Nad Wisłą', 'Przyjęte z: Nad Wisłą'],
  ['transfer', null, 'Przyjęte z: —'],
  ['rr', 'Jan Rolnik', 'Jan Rolnik'],
  ['rr', null, 'Faktura RR'],
  ['wz', null, '—'],
])('what came by %s of %s is "%s"', (sourceKind, sourceName, text) => {
  expect(batchSource(useLabels(), { sourceKind, sourceName })).toBe(text)
})

test.each([
  [-1, 'expired'],
  [71, 'soon'],
  [73, null],
])('a batch whose day begins in %i hours is %s', (hours, state) => {
  const expiryDate = '2027-01-10'
  // The date parses as midnight UTC, so 71 hours before it is inside the 72-hour limit, 73 is
  // outside, and -1 puts now one hour into the day itself.
  const now = Date.parse(expiryDate) - hours * 3_600_000
  expect(batchExpiry({ ...bare, expiryDate }, now)).toBe(state)
})
