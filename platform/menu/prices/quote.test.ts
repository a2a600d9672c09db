/*
 * Holds the prices of the demo menu against each other: what a tablet reckons in its draft basket
 * and what the server quotes. Two further tests pin down the sums of a promotion with gifts and of
 * packaging. The tests share one venue, which works because quoting stores nothing.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useDraftBasket } from '../../../src/ordering/draftBasket.ts'
import type { DraftLine } from '../../../src/ordering/records.ts'
import { sumMoney } from '../../../src/core/money.ts'
import type { MenuBoard, MenuBoardItem } from '../../../src/menu/records.ts'
import { demoSeed } from '../../seed/demoSeed.ts'
import { menuBoard } from '../board.ts'
import { priceLines, quoteLines } from './quote.ts'

const [venue] = demoSeed().venues
if (!venue) throw new Error('the demo has no venue')

/** The board as a tablet receives it. */
const board = JSON.parse(JSON.stringify(menuBoard(venue))) as MenuBoard

/** Nothing, every option alone, every pair, and all at once. */
function combinations({ optionGroups = [] }: MenuBoardItem): string[][] {
  const ids = optionGroups.flatMap(({ options }) => options).map(({ id }) => id)
  // Each pair once: a, b and c give ab, ac and bc. With the empty choice, the single ones and all
  // three, that makes eight.
  const pairs = ids.flatMap((first, index) => ids.slice(index + 1).map((second) => [first, second]))
  return [[], ...ids.map((id) => [id]), ...pairs, ids]
}

function linesOf(item: MenuBoardItem): DraftLine[] {
  // A dish without portion sizes is tried once, at its plain price.
  const factors = item.portionSizes?.map(({ factor }) => factor) ?? [1]
  const portions = combinations(item).flatMap((optionIds) =>
    factors.map((portionFactor) => ({ optionIds, portionFactor })),
  )
  // Quantities run 1, 2, 3 and start again, so that discounts which count pieces are met as well.
  return portions.map((portion, index) => ({
    ...portion,
    uid: index,
    menuItemId: item.id,
    qty: 1 + (index % 3),
    delayMinutes: 0,
    note: '',
  }))
}

test.each(board)('tablets and the server agree on every price in $name', ({ items }) => {
  for (const item of items) {
    const draft = ref(linesOf(item))
    const { draftLines, draftTotal, linePrice } = useDraftBasket(board, draft)
    const priced = priceLines(venue, draftLines.value).lines
    expect(priced.map(({ unitPrice }) => unitPrice)).toEqual(draft.value.map(linePrice))

    // The draft's total knows no promotions, so the server's discounts are added back before the
    // two are compared.
    const { total, discounts } = quoteLines(venue, draftLines.value)
    expect(sumMoney([total, ...discounts.map(({ amount }) => amount)])).toBe(draftTotal.value)
  }
})

test('every third lemonade is free, the cheapest ones first', () => {
  const { lines, discounts, total } = quoteLines(venue, [
    { menuItemId: 'lemoniada-malinowa', qty: 3 },
    { menuItemId: 'cola', qty: 3 },
    { menuItemId: 'lemoniada-cytrynowa', qty: 1 },
    { menuItemId: 'lemoniada-ogorkowa', qty: 3 },
  ])
  // Seven lemonades earn two free ones: the single one at 16, then one piece at 17. The cola does
  // not count.
  expect(lines.map(({ discount }) => discount)).toEqual([0, 0, 16, 17])
  expect(discounts).toMatchObject([{ name: 'Lemoniady 2 + 1', amount: 33 }])
  expect(total).toBe(121)
})

test('boxes and a bag are charged for what is taken away', () => {
  const dessert = [{ menuItemId: 'sernik-krakowski', qty: 2 }]
  expect(quoteLines(venue, dessert)).toMatchObject({ total: 42.5, packagingTotal: 0, bagFee: 0 })
  // Two boxes at 1.5 each and one bag at 1 come on top of 42.5.
  expect(quoteLines(venue, dessert, { packed: true })).toMatchObject({
    total: 46.5,
    packagingTotal: 3,
    bagFee: 1,
  })
})
