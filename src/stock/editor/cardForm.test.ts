/*
 * Checks what saving a card sends, above all what it leaves out. The table opens a known card as a
 * form, changes some fields and compares the result with what goes along regardless plus what the
 * change should add. The last test does the same for a new card, which has nothing to be compared
 * with.
 */
import { expect, test } from 'vitest'
import type { StockProduct } from '../records'
import { cardForm, cardInput, emptyCardForm, type CardForm } from './cardForm'

/**
 * No minimum and a pack of one become empty in the form and must come back as 0 and 1.
 */
const flour = {
  name: 'Mąka tortowa',
  unit: 'kg',
  quantity: 12,
  minQuantity: 0,
  parQuantity: 20,
  packSize: 1,
  packLabel: '',
  unitPrice: 3.7,
  lastGrossPrice: 4,
  purchaseVatRate: 8,
  salePiecesPerUnit: 1,
  servedDirect: false,
  purchaseDate: '2026-12-24T08:00:00Z',
  expiryDate: '2027-03-01',
  warehouseId: 'dry',
  groupSlug: null,
  categorySlug: 'flour',
  supplier: null,
  supplierId: 'mill',
  notes: null,
  barcode: null,
  ingredientId: 'flour',
  ingredientPerUnit: 1000,
} as StockProduct

/**
 * Quantity and prices are missing on purpose, as is the content of a unit: a kilogram tells its
 * own grams.
 */
const always = {
  name: 'Mąka tortowa',
  unit: 'kg',
  minQuantity: 0,
  parQuantity: 20,
  packSize: 1,
  packLabel: '',
  salePiecesPerUnit: 1,
  servedDirect: false,
  purchaseDate: '2026-12-24',
  expiryDate: '2027-03-01',
  warehouseId: 'dry',
  categorySlug: 'flour',
  supplierId: 'mill',
  notes: '',
  barcode: '',
  ingredientId: 'flour',
}

test.each<[string, Partial<CardForm>, object]>([
  ['nothing leaves stock and prices alone', {}, {}],
  ['the stock sends it', { quantity: 11.5 }, { quantity: 11.5 }],
  ['the price sends the price alone', { unitPrice: 4.2 }, { grossPrice: 4.2 }],
  [
    'price and rate to nothing clears them',
    { unitPrice: null, vatRate: null },
    { grossPrice: null, purchaseVatRate: null },
  ],
  [
    'days, place and ingredient to nothing clears them',
    { purchaseDate: '', expiryDate: '', warehouseId: null, ingredientId: null },
    { purchaseDate: null, expiryDate: null, warehouseId: null, ingredientId: null },
  ],
  // A sack may hold anything.
  ['the unit asks for its content', { unit: 'opak' }, { unit: 'opak', ingredientPerUnit: 1000 }],
])('changing %s', (_, change, sent) => {
  // The same form serves as the start and as the reference, so just the fields in `change` differ.
  const base = cardForm(flour)
  expect(cardInput({ ...base, ...change }, base, 'g')).toEqual({ ...always, ...sent })
})

test('a new card sends its stock, and only the prices that are known', () => {
  const form = { ...emptyCardForm(['kg']), name: ' Sól ' }
  // Without a base the empty stock goes out as 0, while unknown prices, days, place and ingredient
  // are left out altogether.
  expect(cardInput(form, null, null)).toEqual({
    name: 'Sól',
    unit: 'kg',
    quantity: 0,
    minQuantity: 0,
    parQuantity: 0,
    packSize: 1,
    packLabel: '',
    salePiecesPerUnit: 1,
    servedDirect: false,
    categorySlug: '',
    supplierId: null,
    notes: '',
    barcode: '',
  })
})
