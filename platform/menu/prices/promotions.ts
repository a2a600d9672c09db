/*
 * Works out what promotions take off the lines of an order, and what the card shows for one dish.
 * Each running promotion is reckoned alone on the same lines: first whether the order earns it,
 * then an amount for each line, then a cut to what is left of its budget. Only then do the
 * promotions compete, line by line, for the deepest discount. The arrays of amounts run parallel
 * to the lines, so their order and length have to stay the same throughout.
 */
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type { MenuItemPromo } from '../../../src/menu/records.ts'
import type { Promotion, PromotionChannel } from '../../../src/offers/promotions/records.ts'
import {
  isRunning,
  listedPromotions,
  type StoredPromotion,
} from '../../offers/promotions/promotions.ts'
import type { Venue } from '../../server/world.ts'
import type { Dish } from '../menu.ts'
import type { Discount, PricedLine } from './quote.ts'
import { shareAmount } from './share.ts'

/** Where something is sold. */
export interface Sale {
  channel: PromotionChannel
  /** Whatever holds for a whole order waits for a code there: a table orders again and again. */
  atTable?: boolean
}

export const atTable: Sale = { channel: 'dine_in', atTable: true }

/** Those that the venue's staff give without being asked. */
export function runningPromotions(venue: Venue, { channel }: Sale): StoredPromotion[] {
  // An empty list of channels means every channel. Promotions that need a code have another
  // `eligibility` and drop out here.
  return listedPromotions(venue).filter(
    (one) =>
      one.eligibility === 'all' &&
      !one.appOnly &&
      (!one.channels.length || one.channels.includes(channel)) &&
      isRunning(venue, one),
  )
}

/** What each running promotion takes off these lines: of several, a line gets the deepest. */
export function promotionDiscounts(
  venue: Venue,
  lines: readonly PricedLine[],
  sale: Sale,
): Discount[] {
  const discounts = runningPromotions(venue, sale)
    .filter(({ scope }) => !(sale.atTable && scope === 'order'))
    .map((promotion) => discountOf(promotion, lines))
  // On a tie `indexOf` picks the promotion listed first, so a line never gets two.
  const deepest = lines.map((_line, index) => {
    const amounts = discounts.map((discount) => discount.amounts[index] ?? 0)
    return amounts.indexOf(Math.max(...amounts))
  })
  // What a promotion loses on one line is not moved to its other lines. One that loses them all
  // stays in the list with zeros.
  return discounts.map((discount, place) => ({
    ...discount,
    amounts: discount.amounts.map((amount, index) => (deepest[index] === place ? amount : 0)),
  }))
}

/** What a promotion takes off these lines, whoever gets it and whenever. */
export function discountOf(promotion: StoredPromotion, lines: readonly PricedLine[]): Discount {
  const { id, benefit, name, scope, maxAmount, amountUsed } = promotion
  const amounts = isEarned(promotion, lines) ? amountsOf(promotion, lines) : lines.map(() => 0)
  // With a budget of 100 and 90 used, 10 is left: amounts of 12 and 8 shrink to 6 and 4. Without a
  // `maxAmount` there is no limit.
  const left = maxAmount === null ? Infinity : roundMoney(maxAmount - amountUsed)
  return {
    promotionId: id,
    kind: benefit,
    name,
    lineLevel: scope !== 'order',
    amounts: sumMoney(amounts) > left ? shareAmount(left, amounts) : amounts,
  }
}

/** The order is large enough. Gifts count their own pieces. */
function isEarned(promotion: StoredPromotion, lines: readonly PricedLine[]): boolean {
  const { minTotal, minQty, benefit } = promotion
  // Counts the whole order at prices before discounts, also dishes that the promotion does not
  // cover, but no alcohol.
  const worth = lines.map(({ item, unitPrice, qty }) => (item.isAlcohol ? 0 : unitPrice * qty))
  if (sumMoney(worth) < (minTotal ?? 0)) return false
  return benefit === 'free_item' || piecesOf(promotion, lines) >= (minQty ?? 0)
}

function piecesOf(promotion: StoredPromotion, lines: readonly PricedLine[]): number {
  return lines.reduce((sum, line) => sum + (covers(promotion, line) ? line.qty : 0), 0)
}

function amountsOf(promotion: StoredPromotion, lines: readonly PricedLine[]): number[] {
  const { scope, benefit } = promotion
  // Nothing comes off the dishes themselves.
  if (scope === 'delivery') return lines.map(() => 0)
  if (scope === 'order') return offOrder(promotion, lines)
  if (benefit === 'free_item') return gifts(promotion, lines)
  const pieces = piecesOf(promotion, lines)
  // Of five pieces, `second_cheaper` lowers the two cheapest; other benefits lower all five.
  return cheapest(
    promotion,
    lines.map((line) => covers(promotion, line)),
    lines,
    benefit === 'second_cheaper' ? Math.floor(pieces / 2) : pieces,
  )
}

function offOrder(promotion: StoredPromotion, lines: readonly PricedLine[]): number[] {
  const { benefit, value, maxDiscountPerUse } = promotion
  // Lines that are not covered cost 0 here, which keeps them out of the sum and gives them no
  // share of the discount.
  const costs = lines.map((line) =>
    covers(promotion, line) ? roundMoney(line.unitPrice * line.qty) : 0,
  )
  const sum = sumMoney(costs)
  const amount = benefit === 'percent' ? roundMoney((sum * value) / 100) : value
  // A fixed amount cannot exceed the covered sum. `||` makes a limit of 0 count as no limit, just
  // like null.
  return shareAmount(Math.min(amount, sum, maxDiscountPerUse || Infinity), costs)
}

/** Takes the discount off so many pieces, those of the lowest price first. */
function cheapest(
  promotion: StoredPromotion,
  counts: readonly boolean[],
  lines: readonly PricedLine[],
  pieces: number,
): number[] {
  const amounts = lines.map(() => 0)
  let left = pieces
  // Three pieces at half price, from two at 10 and three at 12: the first line loses 10 and the
  // second 6. Once `left` is 0, the remaining lines get 0.
  for (const { line, index } of byPrice(counts, lines)) {
    const qty = Math.min(line.qty, left)
    amounts[index] = roundMoney(offPiece(promotion, line.unitPrice, line.item.price) * qty)
    left -= qty
  }
  return amounts
}

/**
 * Keeps each line's index, because sorting mixes the lines while the amounts must land in their
 * old places. Equal prices stay in the order of the lines.
 */
function byPrice(counts: readonly boolean[], lines: readonly PricedLine[]) {
  return lines
    .map((line, index) => ({ line, index }))
    .filter(({ index }) => counts[index])
    .sort((a, b) => a.line.unitPrice - b.line.unitPrice)
}

/** A piece that is given for free earns no further one. */
function gifts(promotion: StoredPromotion, lines: readonly PricedLine[]): number[] {
  const { giftQty, giftRepeat } = promotion
  const minQty = promotion.minQty ?? 1
  const isGift = lines.map((line) => isGiftOf(promotion, line))
  // Pieces in scope that can still earn a gift. Each one given away is taken from this number.
  let earning = piecesOf(promotion, lines)
  let free = 0
  for (const { line } of byPrice(isGift, lines)) {
    const inScope = covers(promotion, line)
    for (let piece = 0; piece < line.qty; piece++) {
      // How many full sets have to be paid for before one more piece can be free. With `minQty` 2,
      // `giftQty` 1 and `giftRepeat`, seven pieces in scope give two: the first leaves 6 of the 2
      // needed, the second 5 of 4, but a third would leave 4 of 6.
      const sets = Math.ceil((free + 1) / giftQty)
      const rest = earning - (inScope ? 1 : 0)
      // Leaves only this line; the next may still have a gift, as one out of scope does not lower
      // `earning`.
      if (rest < sets * minQty || (sets > 1 && !giftRepeat)) break
      earning = rest
      free++
    }
  }
  return cheapest(promotion, isGift, lines, free)
}

export function isGiftOf(promotion: StoredPromotion, { category, item }: Dish): boolean {
  const { giftItemId, giftCategoryId, giftMaxPrice } = promotion
  if (item.isAlcohol || item.excludeFromPromotions) return false
  // A named gift dish wins over the category, and then the price limit is not looked at.
  if (giftItemId) return item.id === giftItemId
  return category.id === giftCategoryId && item.price <= (giftMaxPrice ?? Infinity)
}

/** What one piece costs less. Options and larger portions are paid for beside a fixed price. */
export function offPiece(
  { benefit, value }: Pick<Promotion, 'benefit' | 'value'>,
  unitPrice: number,
  menuPrice = unitPrice,
): number {
  switch (benefit) {
    case 'percent':
    case 'second_cheaper':
      // The same for both benefits: that only every second piece gets it is settled by the number
      // of pieces in `amountsOf`.
      return roundMoney((unitPrice * value) / 100)
    case 'amount':
      return Math.min(value, unitPrice)
    case 'fixed_price':
      // A dish of 30 with 6 of options, at a fixed 25, loses 5 and costs 31. A small portion at 20
      // loses nothing.
      return Math.max(0, roundMoney(Math.min(unitPrice, menuPrice) - value))
    case 'free_item':
      return unitPrice
    case 'free_delivery':
      return 0
  }
}

/** Alcohol is never promoted. */
export function covers(promotion: StoredPromotion, { category, item }: Dish): boolean {
  const { scope, scopeIds, excludeItemIds } = promotion
  if (item.isAlcohol || item.excludeFromPromotions || excludeItemIds.includes(item.id)) return false
  // Comes after the exclusions, so these hold for a discount on the whole order too, while
  // `scopeIds` does not matter there.
  if (scope === 'order') return true
  return scopeIds.includes(scope === 'item' ? item.id : category.id)
}

/** What the card says beside the price of a dish that a promotion makes cheaper. */
export function promoOf(venue: Venue, dish: Dish, sale = atTable): MenuItemPromo | undefined {
  const { price } = dish.item
  // A card knows one dish and no order, so promotions that need a minimum total are left out.
  const [best] = runningPromotions(venue, sale)
    .filter(({ scope, benefit }) => scope !== 'order' && benefit !== 'free_item')
    .filter((one) => !one.minTotal && covers(one, dish))
    .map((promotion) => ({ promotion, off: offPiece(promotion, price) }))
    .sort((a, b) => b.off - a.off)
  if (!best?.off) return undefined
  const { benefit, value, minQty, hourTo, dateTo } = best.promotion
  // Gifts were filtered out above and free delivery takes 0 off, so neither gets here; the check
  // narrows the type of `benefit`.
  if (benefit === 'free_item' || benefit === 'free_delivery') return undefined
  // Only when a single piece is already cheaper does the card get a new price. With `minQty` 3 it
  // names the promotion without one.
  const isForEach = benefit !== 'second_cheaper' && (minQty ?? 1) <= 1
  return {
    kind: benefit,
    value,
    ...(isForEach && { promoPrice: roundMoney(price - best.off), lowest30: price }),
    minQty: minQty ?? undefined,
    endsAt: hourTo ?? undefined,
    endsDate: dateTo ?? undefined,
  }
}
