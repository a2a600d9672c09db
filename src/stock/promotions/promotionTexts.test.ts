/*
 * Checks the badge, price and day texts of promotions.
 */
import { expect, test } from 'vitest'
import { bestDiscount, leafletDay, leafletPrice } from './promotionTexts'
import type { RetailPromotion } from './records'

const offer: RetailPromotion = {
  id: 'a',
  rawName: 'Masło',
  network: 'Kram',
  priceCurrent: 5,
  priceBefore: null,
  discountPct: null,
  currency: 'PLN',
}

// Signs are ignored: −20 and 35 count as 20 and 35, so 35 wins. Null counts as 0, and 0 gives no
// badge.
test.each([
  [[-20, 35, null], '−35%'],
  [[null, 0], ''],
  [[], ''],
])('of the discounts %j the badge says "%s"', (discounts, text) => {
  expect(bestDiscount(discounts.map((discountPct) => ({ ...offer, discountPct })))).toBe(text)
})

// A currency without a symbol keeps its code, and a text that isn't a date passes unchanged.
test('prices and days are written as in a leaflet', () => {
  expect(leafletPrice(1234.5, 'PLN')).toBe('1234,50 zł')
  expect(leafletPrice(5, 'SEK')).toBe('5,00 SEK')
  expect(leafletDay('2027-03-09T23:59')).toBe('09.03')
  expect(leafletDay('do wyczerpania')).toBe('do wyczerpania')
})
