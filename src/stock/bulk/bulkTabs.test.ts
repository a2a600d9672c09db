/*
 * Checks when a card counts as filled: each row lays an answer over the same stored card with
 * `answeredCard` and asks `isCardFilled` about one tab, with no supplier from the group.
 */
import { expect, test } from 'vitest'
import { answeredCard, isCardFilled } from './bulkTabs'
import type { StockBulkDimension, StockBulkItem, StockCardAnswer } from './records'

/**
 * No minimum, no link and no decision about one, but a legacy price of 8: that is why an empty
 * answer still leaves the price tab filled.
 */
const card: StockBulkItem = {
  id: '1',
  name: 'Serwetki',
  unit: 'opak',
  quantity: 0,
  minQuantity: 0,
  parQuantity: 0,
  packSize: 1,
  packLabel: '',
  supplierId: null,
  warehouseId: null,
  ingredientId: null,
  ingredientName: null,
  ingredientUnit: null,
  ingredientMinQuantity: 0,
  ingredientPerUnit: null,
  conversionPending: false,
  unitPrice: 8,
  grossPrice: null,
  priceLegacy: true,
  unitPriceEstimated: false,
  linkKind: 'unlinked',
  ingredientDecided: false,
  removable: true,
}

test.each<[StockBulkDimension, StockCardAnswer, boolean]>([
  ['min', { minQuantity: null }, false],
  ['min', { minQuantity: 2 }, true],
  ['link', {}, false],
  ['link', { ingredientId: null, decidedNone: true }, true],
  // Nobody knows yet what a unit holds of an ingredient that was only chosen now.
  ['weight', { ingredientId: 'flour' }, true],
  ['price', {}, true],
  ['price', { unitPrice: null }, false],
])('%s with %o: %s', (tab, answer, isFilled) => {
  expect(isCardFilled(tab, answeredCard(card, answer), null)).toBe(isFilled)
})
