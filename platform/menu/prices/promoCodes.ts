import { roundMoney } from '../../../src/core/money.ts'
import { Refusal } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import type { DiscountRule } from './quote.ts'

/** A word from a poster that makes some dishes cheaper for whoever says it. */
export interface PromoCode {
  code: string
  name: string
  /** The categories it covers. */
  scopeIds: string[]
  /** Percent off. */
  value: number
}

const promoCodesOf = stateOf((venue: Venue) => (venue.isNew ? [] : seedPromoCodes()))

const seedPromoCodes = (): PromoCode[] => [
  { code: 'PIEROGI20', name: 'Pierogowy piątek', scopeIds: ['pierogi'], value: 20 },
  { code: 'BURGER10', name: 'Burgerowy weekend', scopeIds: ['burgery'], value: 10 },
]

export function findPromoCode(venue: Venue, text: unknown): PromoCode {
  const code = textOf(text, 'PROMO_CODE_INVALID').toUpperCase()
  const found = promoCodesOf(venue).find((one) => one.code === code)
  if (!found) throw new Refusal(404, 'PROMO_CODE_INVALID')
  return found
}

export function promoCodeRule({ code, name, scopeIds, value }: PromoCode): DiscountRule {
  return (lines) => ({
    promotionId: code,
    kind: 'percent',
    name,
    lineLevel: true,
    amounts: lines.map(({ category, due }) =>
      scopeIds.includes(category.id) ? roundMoney((due * value) / 100) : 0,
    ),
  })
}
