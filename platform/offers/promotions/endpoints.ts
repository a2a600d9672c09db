/*
 * Serves the promotions of a venue to those who run it: owners write them, management switches
 * them, and staff read the gift offers that are running. A write first finds or checks its
 * promotion, then changes the venue's stored list, then calls menuChanged; a refusal on the way
 * leaves the list alone. Creating and replacing end in savedPromotion, which reads the stored
 * record back and adds warnings about dishes sold below cost. Such warnings don't stop the save.
 */
import type { PromotionSwitch } from '../../../src/menu/manager/records.ts'
import type { PromoOffer } from '../../../src/menu/records.ts'
import type {
  Promotion,
  PromotionCostWarning,
  PromotionInput,
  SavedPromotion,
} from '../../../src/offers/promotions/records.ts'
import { roundMoney } from '../../../src/core/money.ts'
import { menuOf, type Dish } from '../../menu/menu.ts'
import { menuChanged } from '../../menu/menuChanges.ts'
import {
  atTable,
  covers,
  isGiftOf,
  offPiece,
  runningPromotions,
} from '../../menu/prices/promotions.ts'
import { linesCost } from '../../recipes/cost.ts'
import { portionOf } from '../../recipes/recipes.ts'
import { staff, type Endpoint } from '../../server/endpoint.ts'
import { newId, type Venue } from '../../server/world.ts'
import { management, owners } from '../../venue/rights.ts'
import { checkedPromotion } from './checkPromotion.ts'
import {
  changePromotion,
  findPromotion,
  listedPromotions,
  promotionsOf,
  type StoredPromotion,
} from './promotions.ts'
import { plainPromotion } from './seed.ts'

function dishesOf(venue: Venue): Dish[] {
  return menuOf(venue).flatMap((category) => category.items.map((item) => ({ category, item })))
}

/** The dishes that cost more in goods than a guest then pays for them. */
function costWarnings(venue: Venue, promotion: StoredPromotion): PromotionCostWarning[] {
  // These kinds give no lower price for a covered dish, and an amount off a whole order can't be
  // assigned to one dish.
  if (promotion.benefit === 'free_item' || promotion.scope === 'delivery') return []
  if (promotion.scope === 'order' && promotion.benefit === 'amount') return []
  // Both figures are rounded before they are compared, so a difference that vanishes in rounding
  // gives no warning, nor does a price equal to the cost.
  return dishesOf(venue)
    .filter((dish) => covers(promotion, dish))
    .map(({ item: { id, name, price } }) => ({
      menuItemId: id,
      name,
      priceAfter: roundMoney(price - offPiece(promotion, price)),
      cost: roundMoney(linesCost(venue, portionOf(venue, id))),
    }))
    .filter(({ priceAfter, cost }) => priceAfter < cost)
}

function savedPromotion(venue: Venue, id: string): SavedPromotion {
  // Looks the promotion up by id, so it has to be stored before this is called.
  return { id, warnings: costWarnings(venue, findPromotion(venue, id)) }
}

export const promotionEndpoints: Endpoint[] = [
  owners('GET', '/promotions', ({ venue }): Promotion[] =>
    listedPromotions(venue).map((promotion) => ({
      ...promotion,
      codes: promotion.codes.map(({ code }) => ({ code })),
    })),
  ),

  owners<PromotionInput>('POST', '/promotions', (call) => {
    const { venue, body } = call
    const id = newId()
    // The id comes last because the checked promotion still carries other fields of the body,
    // which could include one. The check runs before unshift adds anything, and the front is the
    // place of the newest.
    promotionsOf(venue).unshift({ ...plainPromotion, ...checkedPromotion(venue, body), id })
    menuChanged(call)
    return savedPromotion(venue, id)
  }),

  owners<PromotionInput>('PUT', '/promotions/:id', (call) => {
    const { venue, body } = call
    const { id, codes, ...before } = findPromotion(venue, call.params.id)
    const { usesCount, amountUsed, notifiedAt, notifiedCount } = before
    // The id lets the promotion keep its own codes without their counting as taken.
    const written = checkedPromotion(venue, body, id)
    // A code that somebody has used up stays used.
    const known = new Map(codes.map((one) => [one.code, one]))
    // The counters stand after the written fields so that values in the body can't replace them.
    // Resetting usesCount would let a used-up offer run again.
    changePromotion(venue, id, {
      ...written,
      // Limits count on, and guests aren't told twice.
      usesCount,
      amountUsed,
      notifiedAt,
      notifiedCount,
      codes: written.codes.map((one) => known.get(one.code) ?? one),
    })
    menuChanged(call)
    return savedPromotion(venue, id)
  }),

  management<{ isActive?: unknown }>('PATCH', '/promotions/:id/active', (call) => {
    // Gives a 404 for an unknown or hidden promotion; changePromotion would pass over an unknown
    // id in silence.
    const { id } = findPromotion(call.venue, call.params.id)
    changePromotion(call.venue, id, { isActive: call.body.isActive === true })
    menuChanged(call)
  }),

  owners('DELETE', '/promotions/:id', (call) => {
    const { venue } = call
    const { id, receiptMode, usesCount } = findPromotion(venue, call.params.id)
    const all = promotionsOf(venue)
    // Guests keep the coupons that they have.
    if (receiptMode === 'coupon' && usesCount) {
      // Hidden, it leaves the owner's list but stays in promotionsOf, where its record can still
      // be found.
      changePromotion(venue, id, { isActive: false, isHidden: true })
    } else {
      // Emptied and refilled in place, because this array is the venue's own state and a new one
      // would not reach it.
      all.splice(0, Infinity, ...all.filter((one) => one.id !== id))
    }
    menuChanged(call)
  }),

  owners('GET', '/promotions/notify-audience', () => ({ count: 48 })),

  // What a manager switches on and off during the day.
  management('GET', '/promotions/switches', ({ venue }): PromotionSwitch[] =>
    listedPromotions(venue).map((promotion) => {
      // Fields are picked by name, so codes, limits and counters stay out of this list.
      const { id, name, benefit, value, isActive } = promotion
      const { dateFrom, dateTo, weekdays, hourFrom, hourTo } = promotion
      const when = { dateFrom, dateTo, weekdays, hourFrom, hourTo }
      return { id, name, benefit, value, ...when, isActive }
    }),
  ),

  staff('GET', '/menu/promo-offers', ({ venue }) =>
    runningPromotions(venue, atTable)
      .filter(({ benefit }) => benefit === 'free_item')
      .map((promotion): PromoOffer => {
        const { id, name, minQty, giftQty, minTotal } = promotion
        const idsOf = (fits: (dish: Dish) => boolean) =>
          dishesOf(venue).flatMap((dish) => (fits(dish) ? dish.item.id : []))
        // The ids are worked out from the current menu on each request. Without a minimum quantity
        // one piece is enough, and a missing minimum total becomes undefined, which JSON leaves
        // out.
        return {
          id,
          name,
          scopeItemIds: idsOf((dish) => covers(promotion, dish)),
          giftItemIds: idsOf((dish) => isGiftOf(promotion, dish)),
          minQty: minQty ?? 1,
          giftQty,
          minTotal: minTotal ?? undefined,
        }
      }),
  ),
]
