/*
 * Checks which offers are reported for an order and how many portions are missing. Orders are
 * written as short strings, turned into draft lines and run through offersInReach with a small
 * fixed menu.
 */
import { expect, test } from 'vitest'
import type { MenuBoardItem, PromoOffer } from '@/menu/records'
import type { DraftLine } from '../records'
import { offersInReach } from './giftOffers'

const dish = (id: string, price: number, isAlcohol = false): [string, MenuBoardItem] => [
  id,
  { id, name: id, price, isAlcohol, hasPhoto: false, isAvailable: true, portions: null },
]
const itemById = new Map([dish('lemonade', 16.66), dish('cake', 25), dish('wine', 90, true)])
const basket = {
  itemById,
  linePrice: ({ menuItemId }: DraftLine) => itemById.get(menuItemId)?.price ?? 0,
}

const offer = (given: Partial<PromoOffer>): PromoOffer => {
  const base = { id: 'offer', name: 'Offer', minQty: 2, giftQty: 1 }
  return { ...base, scopeItemIds: ['lemonade'], giftItemIds: ['cake'], ...given }
}
/**
 * The gift is also a dish that counts, so the offer needs 2 + 1 = 3 lemonades instead of 2.
 */
const twoPlusOne = offer({ giftItemIds: ['lemonade'] })

/** What is shown of an offer for an order such as "2 lemonade, 1 wine". */
function shown(one: PromoOffer, order: string) {
  const draft = order.split(', ').map((line, uid): DraftLine => {
    const [qty, menuItemId = ''] = line.split(' ')
    return {
      uid,
      menuItemId,
      qty: Number(qty),
      optionIds: [],
      portionFactor: 1,
      delayMinutes: 0,
      note: '',
    }
  })
  return offersInReach([one], draft, basket).map(({ missing, hasGift }) => ({ missing, hasGift }))
}

// An offer is dropped when as much is missing as it asks for in total: one cake leaves 3 of 3
// lemonades to go, while with a cake as gift 2 missing is still below 3. Three lemonades are worth
// 49.98, so a minTotal of 50 is not met even with a wine for 90, since alcohol is left out of the
// worth.
test.each([
  ['a gift of its own kind counts too', twoPlusOne, '2 lemonade', [{ missing: 1, hasGift: true }]],
  ['all three are there', twoPlusOne, '3 lemonade', [{ missing: 0, hasGift: true }]],
  ['nothing that counts is ordered', twoPlusOne, '1 cake', []],
  ['another gift is told of at once', offer({}), '1 wine', [{ missing: 2, hasGift: false }]],
  ['the gift is earned', offer({}), '2 lemonade', [{ missing: 0, hasGift: false }]],
  ['a cent is missing', offer({ minTotal: 50 }), '3 lemonade, 1 wine', []],
  [
    'wine does not count',
    offer({ minTotal: 49.98 }),
    '3 lemonade',
    [{ missing: 0, hasGift: false }],
  ],
  ['no gift is on the card', offer({ giftItemIds: ['sorbet'] }), '2 lemonade', []],
])('%s', (_, one, order, result) => {
  expect(shown(one, order)).toEqual(result)
})
