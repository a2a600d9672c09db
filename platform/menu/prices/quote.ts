import { unitPrice } from '../../../src/ordering/optionPrices.ts'
import type { OrderLineInput, Quote } from '../../../src/ordering/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { stationKind } from '../../floor/stations.ts'
import type { Venue } from '../../server/world.ts'
import { channelsOf } from '../../venue/channels.ts'
import { findDish } from '../menu.ts'
import { packagingPrice } from '../packaging.ts'
import { atTable, promotionDiscounts, type Sale } from './promotions.ts'
import { questionsOf } from '../questions.ts'
import type { MenuCategory, MenuItem } from '../records.ts'

export interface PricedLine {
  category: MenuCategory
  item: MenuItem
  qty: number
  unitPrice: number
  /** What the line costs after the discounts so far. */
  due: number
}

export interface Discount {
  promotionId: string
  /** "staff", "stamps", or the promotion's own kind. */
  kind: string
  name: string
  /** Given on single lines, not on the whole order. */
  lineLevel: boolean
  /** What it takes off each line. */
  amounts: number[]
}

/** A discount beyond the promotions, reckoned on what the lines still cost. */
export type DiscountRule = (lines: readonly PricedLine[]) => Discount

export interface PricedOrder {
  lines: PricedLine[]
  discounts: Discount[]
}

/** The price of each line after the running promotions and then the further discounts in turn. */
export function priceLines(
  venue: Venue,
  inputs: readonly OrderLineInput[],
  further: readonly DiscountRule[] = [],
  sale: Sale = atTable,
): PricedOrder {
  let lines = inputs.map((input) => priceLine(venue, input))
  const discounts = promotionDiscounts(venue, lines, sale)
  for (const { amounts } of discounts) lines = lower(lines, amounts)
  for (const rule of further) {
    const discount = rule(lines)
    discounts.push(discount)
    lines = lower(lines, discount.amounts)
  }
  return { lines, discounts }
}

function priceLine(venue: Venue, input: OrderLineInput): PricedLine {
  const { menuItemId, qty, optionIds, portionFactor } = input
  const { category, item } = findDish(venue, menuItemId)
  const dish = { price: item.price, optionGroups: questionsOf(venue, { category, item }) }
  const price = unitPrice(dish, optionIds, portionFactor)
  return { category, item, qty, unitPrice: price, due: roundMoney(price * qty) }
}

function lower(lines: PricedLine[], amounts: readonly number[]): PricedLine[] {
  return lines.map((line, index) => ({
    ...line,
    due: roundMoney(line.due - (amounts[index] ?? 0)),
  }))
}

interface QuoteTerms {
  packed?: boolean
  further?: readonly DiscountRule[]
  sale?: Sale
}

/** The price of a list of lines as screens show it. Nothing is stored. */
export function quoteLines(
  venue: Venue,
  inputs: readonly OrderLineInput[],
  { packed = false, further = [], sale }: QuoteTerms = {},
): Quote {
  return quoteOf(venue, priceLines(venue, inputs, further, sale), packed)
}

/** An order's prices as screens show them. */
export function quoteOf(venue: Venue, { lines, discounts }: PricedOrder, packed = false): Quote {
  const boxed = packed ? lines.filter(({ due }) => due > 0) : []
  const packagingTotal = sumMoney(
    boxed.map(({ qty, ...dish }) => packagingPrice(venue, dish) * qty),
  )
  const bagFee = boxed.length ? channelsOf(venue).packagingBagFee : 0
  return {
    total: sumMoney([...lines.map(({ due }) => due), packagingTotal, bagFee]),
    lines: lines.map(({ qty }, index) => {
      const lineLevel = discounts.some((one) => one.lineLevel && one.amounts[index])
      const counted = discounts.filter((one) => one.lineLevel === lineLevel)
      return { discount: sumMoney(counted.map((one) => one.amounts[index] ?? 0)), lineLevel, qty }
    }),
    discounts: discounts
      .map(({ amounts, ...discount }) => ({ ...discount, amount: sumMoney(amounts) }))
      .filter(({ amount }) => amount > 0),
    packagingTotal,
    bagFee,
    toKitchen: lines.some(({ item }) => stationKind(venue, item.prepStationId) === 'kitchen'),
  }
}
