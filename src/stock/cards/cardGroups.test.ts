/*
 * Checks the search over stock cards and their grouping by category or by place. Cards are built
 * from a plain one, and a test adds the fields that its case turns on. The grouping runs against a
 * fixed moment, so whether a card is urgent doesn't depend on the day of the run.
 */
import { beforeAll, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { StockProduct } from '../records'
import { groupCards, searchCards, type Grouping } from './cardGroups'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const plain = {
  receiptName: null,
  barcode: null,
  ingredientName: null,
  supplier: null,
  supplierName: null,
  categorySlug: null,
  warehouseId: null,
  warehouseName: null,
  expiryDate: null,
  minQuantity: 0,
  quantity: 5,
}
const card = (name: string, given: Partial<StockProduct> = {}) =>
  ({ ...plain, id: name, name, ...given }) as StockProduct

// Case and Polish letters don't count, so zolty finds Żółty ser; targ matches a supplierName in
// one card and a supplier in the other. An empty search returns every card.
test.each([
  ['zolty', ['Żółty ser']],
  [' ŻÓŁTY ', ['Żółty ser']],
  ['59012', ['Woda']],
  ['targ', ['Jabłka', 'Woda']],
  ['', ['Żółty ser', 'Jabłka', 'Woda']],
  ['kawior', []],
])('"%s" finds %j', (search, names) => {
  const cards = [
    card('Żółty ser'),
    card('Jabłka', { supplierName: 'Zielony Targ' }),
    card('Woda', { barcode: '590123', supplier: 'Targowa 3' }),
  ]
  expect(searchCards(cards, search).map(({ name }) => name)).toEqual(names)
})

const now = Date.parse('2027-01-01T12:00:00Z')

// Śmietana expires within two days of now, and Mleko has 5 left of a minimum of 5, so both stand
// before Masło in their groups.
test.each<[Grouping, unknown]>([
  // In the order in which they come, and what somebody must look at first within each.
  [
    'category',
    [
      ['Nabiał', true, ['Śmietana', 'Mleko', 'Masło']],
      ['Inne', false, ['Świece']],
    ],
  ],
  // In the venue's order, then places that it no longer lists, then goods without any.
  [
    'location',
    [
      ['Chłodnia', true, ['Mleko', 'Masło']],
      ['Piwnica', true, ['Śmietana']],
      ['Bez miejsca', false, ['Świece']],
    ],
  ],
])('goods stand by %s', (by, expected) => {
  // Świece comes before Śmietana here, so the order by place can't come from the input alone: cold
  // ranks 0, gone, which isn't listed, ranks 1, and no warehouse ranks 2.
  const cards = [
    card('Masło', { categorySlug: 'dairy', warehouseId: 'cold', warehouseName: 'Chłodnia' }),
    card('Świece'),
    card('Śmietana', {
      categorySlug: 'dairy',
      warehouseId: 'gone',
      warehouseName: 'Piwnica',
      expiryDate: '2027-01-03',
    }),
    card('Mleko', {
      categorySlug: 'dairy',
      warehouseId: 'cold',
      warehouseName: 'Chłodnia',
      minQuantity: 5,
    }),
  ]
  const warehouses = [{ id: 'cold', name: 'Chłodnia', categorySlugs: [] }]
  const groups = groupCards(cards, { by, warehouses, labels: useLabels(), now })
  expect(
    groups.map(({ label, isAlarm, cards: members }) => [
      label,
      isAlarm,
      members.map(({ name }) => name),
    ]),
  ).toEqual(expected)
})
