/*
 * Finds a guest's coupon by its code and turns it into a rule that lowers a bill. The lookup
 * refuses codes that are unknown, used or expired. The rule made from a coupon is of the kind that
 * `priceLines` runs after the promotions, on what the lines still cost. Checking a code only shows
 * what it offers and does not use it up.
 */
import type { CouponPreview } from '../../../src/payment/discounts/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import type { DiscountRule, PricedLine } from './quote.ts'
import { shareAmount } from './share.ts'

/** What a guest brings on their phone. It is good for one bill. */
interface Coupon extends CouponPreview {
  code: string
  giftItemId?: string
  expired?: boolean
  used?: boolean
}

/**
 * `seedCoupons` is declared further down, so it may only be called once the module has loaded, as
 * it is from inside this callback.
 */
const couponsOf = stateOf((venue: Venue) => (venue.isNew ? [] : seedCoupons()))

/**
 * A function, so that each call builds fresh objects and a coupon marked as used in one list stays
 * good in another.
 */
const seedCoupons = (): Coupon[] => [
  {
    code: '111111',
    name: 'Piątkowa kolacja',
    benefit: 'percent',
    value: 10,
    sourceKind: 'promotion',
  },
  {
    code: '123456',
    name: 'Na dobry początek',
    benefit: 'amount',
    value: 15,
    sourceKind: 'promotion',
  },
  {
    code: '222222',
    name: 'Dziesiąta kawa',
    benefit: 'free_item',
    value: 0,
    sourceKind: 'stamps',
    giftItemId: 'flat-white',
    giftItemName: 'Flat white',
  },
  {
    code: '333333',
    name: 'Na otwarcie ogródka',
    benefit: 'percent',
    value: 20,
    maxDiscount: 30,
    sourceKind: 'promotion',
    expired: true,
  },
]

/** Whether a till may still promise something for it. */
export function isCouponGood(venue: Venue, code: unknown): boolean {
  // Compares without `textOf`, so a code that is not a string answers false here.
  return couponsOf(venue).some((one) => one.code === code && !one.used && !one.expired)
}

export function findCoupon(venue: Venue, code: unknown): Coupon {
  const coupon = couponsOf(venue).find((one) => one.code === textOf(code, 'COUPON_CODE_INVALID'))
  // Used comes before expired: a coupon that is both gets the same answer as an unknown code.
  if (!coupon || coupon.used) throw new Refusal(404, 'COUPON_CODE_INVALID')
  if (coupon.expired) throw new Refusal(409, 'COUPON_CODE_EXPIRED')
  return coupon
}

/** How many rewards for full loyalty cards guests have had here. */
export function collectedRewards(venue: Venue): number {
  return couponsOf(venue).filter(({ sourceKind, used }) => sourceKind === 'stamps' && used).length
}

/** Alcohol is never cheaper. */
export function couponRule(coupon: Coupon): DiscountRule {
  const { code, name, sourceKind } = coupon
  const kind = sourceKind === 'stamps' ? 'stamps' : 'coupon'
  return (lines) => {
    // Alcohol counts as 0, so it neither raises the worth of a percentage nor receives a share.
    const costs = lines.map(({ item, due }) => (item.isAlcohol ? 0 : due))
    const amounts =
      coupon.benefit === 'free_item'
        ? freePiece(coupon, lines)
        : shareAmount(worth(coupon, sumMoney(costs)), costs)
    return { promotionId: code, kind, name, lineLevel: false, amounts }
  }
}

/**
 * Never more than the bill: 15 off a bill of 12 takes 12, and 20 percent of 200 with a limit of 30
 * takes 30.
 */
function worth({ benefit, value, maxDiscount = Infinity }: Coupon, bill: number): number {
  const discount = benefit === 'percent' ? roundMoney((bill * value) / 100) : value
  return Math.min(discount, maxDiscount, bill)
}

/**
 * One piece of the first matching line that still costs something: three at 12 lose 12, not 36.
 * Without such a line the amounts are all 0.
 */
function freePiece({ giftItemId }: Coupon, lines: readonly PricedLine[]): number[] {
  const gift = lines.find(({ item, due }) => item.id === giftItemId && due > 0)
  return lines.map((line) => (line === gift ? Math.min(line.unitPrice, line.due) : 0))
}

export const couponEndpoints: Endpoint[] = [
  staff<{ code?: unknown }>('POST', '/coupons/check', ({ venue, body }): CouponPreview => {
    const { name, benefit, value, maxDiscount, sourceKind, giftItemName } = findCoupon(
      venue,
      body.code,
    )
    // Picked field by field, so that the code, the gift's id and the flags stay out of the answer.
    return { name, benefit, value, maxDiscount, sourceKind, giftItemName }
  }),
]
