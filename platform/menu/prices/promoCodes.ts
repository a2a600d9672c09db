import { roundMoney } from '../../../src/core/money.ts'
import {
  changePromotion,
  isRunning,
  listedPromotions,
  type StoredPromotion,
} from '../../offers/promotions/promotions.ts'
import { Refusal } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { discountOf } from './promotions.ts'
import type { DiscountRule } from './quote.ts'

/** A word from a poster that makes some dishes cheaper for whoever says it. */
export interface PromoCode {
  code: string
  promotion: StoredPromotion
}

/** `taken` is the code that the order has already: said again, it is still a good one. */
export function findPromoCode(venue: Venue, text: unknown, taken?: string): PromoCode {
  const said = textOf(text, 'PROMO_CODE_INVALID').toUpperCase()
  for (const promotion of listedPromotions(venue)) {
    const { eligibility, appOnly, codes, codesSingleUse } = promotion
    const found = codes.find(({ code }) => code.toUpperCase() === said)
    const isGood = found && (said === taken || !codesSingleUse || !found.isUsed)
    if (isGood && eligibility === 'code' && !appOnly && isRunning(venue, promotion)) {
      return { code: said, promotion }
    }
  }
  throw new Refusal(404, 'PROMO_CODE_INVALID')
}

/** Whoever gets a line cheaper already gets the rest of the deeper discount, never both. */
export function promoCodeRule({ code, promotion }: PromoCode): DiscountRule {
  return (lines) => {
    const discount = discountOf(promotion, lines)
    const amounts = discount.amounts.map((amount, index) => {
      const { unitPrice = 0, qty = 0, due = 0 } = lines[index] ?? {}
      return Math.max(0, roundMoney(amount - (unitPrice * qty - due)))
    })
    return { ...discount, promotionId: code, amounts }
  }
}

export function markCodeUsed(venue: Venue, { code, promotion }: PromoCode) {
  const codes = promotion.codes.map((one) =>
    one.code.toUpperCase() === code ? { ...one, isUsed: true } : one,
  )
  changePromotion(venue, promotion.id, { codes })
}
