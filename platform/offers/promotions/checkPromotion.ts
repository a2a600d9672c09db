/*
 * Turns what an owner sends into a promotion that can be stored, or throws a Refusal with status
 * 400. Fields are read and tidied first, then the rules are tried one after another, and the first
 * broken one decides the error code. Two checks need the venue itself: its menu for the lowest
 * price, and its other promotions for codes in use. Nothing is stored here.
 */
import { picksScope, promotionScopes } from '../../../src/offers/promotions/promotionScopes.ts'
import type { PromotionInput } from '../../../src/offers/promotions/records.ts'
import { menuOf } from '../../menu/menu.ts'
import { covers } from '../../menu/prices/promotions.ts'
import { Refusal } from '../../server/endpoint.ts'
import { choiceOf, listOf, textOf, textsOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { listedPromotions, type StoredPromotion } from './promotions.ts'
import { plainPromotion } from './seed.ts'

type Written = Omit<PromotionInput, 'codes'> & { codes: { code: string }[] }

/** What an owner wants to save, if it makes sense; `id` is the promotion that it replaces. */
export function checkedPromotion(venue: Venue, body: PromotionInput, id?: string): Written {
  const scope = choiceOf(body.scope, ['item', 'category', 'order', 'delivery'])
  // Ids sent along with a scope that picks nothing are dropped, as are codes without the code
  // eligibility below.
  const scopeIds = picksScope(scope) ? textsOf(body.scopeIds) : []
  const codes = body.eligibility === 'code' ? textsOf(body.codes) : []
  const { benefit, value } = body
  const isFree = benefit === 'free_item' || benefit === 'free_delivery'
  const isPercent = benefit === 'percent' || benefit === 'second_cheaper'
  // Later entries win: defaults, then the body, then the fields that have been read and must
  // replace their raw form.
  const written: Written = {
    ...plainPromotion,
    ...body,
    name: textOf(body.name),
    scope,
    scopeIds,
    excludeItemIds: textsOf(body.excludeItemIds),
    channels: listOf(body.channels),
    codes: codes.map((code) => ({ code })),
  }

  if (picksScope(scope) && !scopeIds.length) refuse('PROMO_SCOPE_IDS_REQUIRED')
  // Asked before the general table, so that this pair gets its own error code.
  if (benefit === 'fixed_price' && scope === 'order') refuse('PROMO_FIXED_ORDER')
  if (!promotionScopes[scope].includes(benefit)) refuse('PROMO_BENEFIT_SCOPE')
  // Written as a negation so that a missing value or NaN is refused too. 100 percent passes and
  // 101 doesn't; other kinds have no upper limit here.
  if (!isFree && !(value > 0 && value <= (isPercent ? 100 : Infinity))) {
    refuse('PROMO_VALUE_INVALID')
  }
  // An equal amount is refused as well: 10 off a dish at 10 would leave nothing to pay.
  if (benefit === 'amount' && scope !== 'order' && value >= lowestPrice(venue, written)) {
    refuse('PROMOTION_AMOUNT_EXCEEDS_PRICE')
  }
  if (body.eligibility === 'code' && !codes.length) refuse('PROMO_CODES_REQUIRED')
  if (codes.some((code) => isTaken(venue, code, id))) refuse('PROMO_CODE_TAKEN')
  if (benefit === 'free_item') {
    if (!body.giftItemId && !body.giftCategoryId) refuse('PROMO_GIFT_REQUIRED')
    if (!body.minQty) refuse('PROMO_MINQTY_REQUIRED')
  }
  return written
}

function refuse(code: string): never {
  throw new Refusal(400, code)
}

function lowestPrice(venue: Venue, written: Written): number {
  const promotion: StoredPromotion = { ...plainPromotion, ...written, id: '' }
  const covered = menuOf(venue).flatMap((category) =>
    category.items.filter((item) => covers(promotion, { category, item })),
  )
  // When no dish is covered, the minimum of nothing is Infinity and any finite amount passes.
  return Math.min(...covered.map(({ price }) => price))
}

/** Guests say codes aloud: capital letters make no other code. */
function isTaken(venue: Venue, wanted: string, id?: string): boolean {
  return listedPromotions(venue)
    .filter((other) => other.id !== id)
    .some(({ codes }) => codes.some(({ code }) => code.toUpperCase() === wanted.toUpperCase()))
}
