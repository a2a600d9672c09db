import { roundMoney } from '../../../src/core/money.ts'
import type { PromotionSwitch } from '../../../src/menu/manager/records.ts'
import type { MenuItemPromo, PromoOffer } from '../../../src/menu/records.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'
import { menuOf, type Dish } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'
import type { Discount, PricedLine } from './quote.ts'

interface Promotion {
  id: string
  name: string
  /** The categories it covers. */
  scopeIds: string[]
  benefit: 'percent' | 'free_item'
  /** Percent off. */
  value: number
  /** Portions to order for a gift, and portions given free for them. */
  minQty: number
  giftQty: number
  /** Its last day. */
  dateTo?: string
  isActive: boolean
}

const day = 24 * 3_600_000

const promotionsOf = stateOf((venue: Venue) => (venue.isNew ? [] : seedPromotions(venue)))

const seedPromotions = (venue: Venue): Promotion[] => [
  {
    id: 'slodki-tydzien',
    name: 'Słodki tydzień',
    scopeIds: ['desery'],
    benefit: 'percent',
    value: 15,
    minQty: 1,
    giftQty: 0,
    dateTo: venueDay(venue, new Date(Date.now() + 4 * day)),
    isActive: true,
  },
  {
    id: 'lemoniady-2-1',
    name: 'Lemoniady 2 + 1',
    scopeIds: ['lemoniady'],
    benefit: 'free_item',
    value: 0,
    minQty: 2,
    giftQty: 1,
    isActive: true,
  },
]

/** What the card says beside the price of a dish that a promotion makes cheaper. */
export function promoOf(venue: Venue, dish: Dish): MenuItemPromo | undefined {
  const { price } = dish.item
  const promotion = running(venue).find((one) => one.benefit === 'percent' && covers(one, dish))
  if (!promotion) return undefined
  return {
    kind: 'percent',
    value: promotion.value,
    promoPrice: roundMoney(price - percentOf(price, promotion)),
    endsDate: promotion.dateTo,
    lowest30: price,
  }
}

function percentOf(price: number, { value }: Promotion): number {
  return roundMoney((price * value) / 100)
}

/** What each running promotion takes off these lines. */
export function promotionDiscounts(venue: Venue, lines: readonly PricedLine[]): Discount[] {
  return running(venue).map((promotion) => ({
    promotionId: promotion.id,
    kind: promotion.benefit,
    name: promotion.name,
    lineLevel: true,
    amounts: promotion.benefit === 'percent' ? reduced(promotion, lines) : gifts(promotion, lines),
  }))
}

function reduced(promotion: Promotion, lines: readonly PricedLine[]): number[] {
  return lines.map((line) =>
    covers(promotion, line) ? roundMoney(percentOf(line.unitPrice, promotion) * line.qty) : 0,
  )
}

/** Of every complete set, the cheapest pieces are the gift. */
function gifts(promotion: Promotion, lines: readonly PricedLine[]): number[] {
  const { minQty, giftQty } = promotion
  const covered = lines.filter((line) => covers(promotion, line))
  const pieces = covered.reduce((sum, { qty }) => sum + qty, 0)
  let free = Math.floor(pieces / (minQty + giftQty)) * giftQty
  const worth = new Map<PricedLine, number>()
  for (const line of covered.sort((a, b) => a.unitPrice - b.unitPrice)) {
    const qty = Math.min(line.qty, free)
    worth.set(line, roundMoney(line.unitPrice * qty))
    free -= qty
  }
  return lines.map((line) => worth.get(line) ?? 0)
}

/** Alcohol is never promoted. */
function covers({ scopeIds }: Promotion, { category, item }: Dish): boolean {
  return scopeIds.includes(category.id) && !item.isAlcohol && !item.excludeFromPromotions
}

function running(venue: Venue): Promotion[] {
  return promotionsOf(venue).filter(({ isActive }) => isActive)
}

export const promotionEndpoints: Endpoint[] = [
  staff('GET', '/menu/promo-offers', ({ venue }) =>
    running(venue)
      .filter(({ benefit }) => benefit === 'free_item')
      .map(({ id, name, scopeIds, minQty, giftQty }): PromoOffer => {
        const scope = menuOf(venue).filter((category) => scopeIds.includes(category.id))
        const items = scope.flatMap((category) => category.items)
        const itemIds = items.filter((item) => !item.excludeFromPromotions).map(({ id }) => id)
        return { id, name, scopeItemIds: itemIds, giftItemIds: itemIds, minQty, giftQty }
      }),
  ),

  // What a manager switches on and off during the day.
  management('GET', '/promotions/switches', ({ venue }): PromotionSwitch[] =>
    promotionsOf(venue).map(({ id, name, benefit, value, dateTo, isActive }) => {
      return { id, name, benefit, value, dateTo, isActive }
    }),
  ),

  management<{ isActive?: unknown }>('PATCH', '/promotions/:id/active', (call) => {
    const promotion = promotionsOf(call.venue).find(({ id }) => id === call.params.id)
    if (!promotion) throw new Refusal(404, 'PROMO_NOT_FOUND')
    promotion.isActive = call.body.isActive === true
    menuChanged(call)
  }),
]
