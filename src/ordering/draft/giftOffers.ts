import { sumMoney } from '@/core/money'
import type { MenuBoardItem, PromoOffer } from '@/menu/records'
import type { DraftLine } from '../records'

/** How far an order is from a free dish. */
export interface OfferProgress {
  offer: PromoOffer
  /** Portions still to order; -1 while the order is worth too little. */
  missing: number
  /** The free dish is in the order already. */
  hasGift: boolean
  /** What the guests may choose from. */
  gifts: MenuBoardItem[]
}

interface Basket {
  itemById: ReadonlyMap<string, MenuBoardItem>
  linePrice: (line: DraftLine) => number
}

const choicesShown = 3

/** The offers that are worth telling the guests of, given what they order so far. */
export function offersInReach(
  offers: readonly PromoOffer[],
  draft: readonly DraftLine[],
  basket: Basket,
): OfferProgress[] {
  return offers
    .map((offer) => offerProgress(offer, draft, basket))
    .filter(({ offer: { minQty, giftQty }, missing, gifts }) => {
      return missing >= 0 && missing < minQty + giftQty && gifts.length > 0
    })
}

function offerProgress(
  offer: PromoOffer,
  draft: readonly DraftLine[],
  { itemById, linePrice }: Basket,
): OfferProgress {
  const { scopeItemIds, giftItemIds, minQty, giftQty, minTotal } = offer
  const ordered = (ids: readonly string[]) =>
    draft.reduce((sum, { menuItemId, qty }) => sum + (ids.includes(menuItemId) ? qty : 0), 0)
  const sober = draft.filter(({ menuItemId }) => !itemById.get(menuItemId)?.isAlcohol)
  const worth = sumMoney(sober.map((line) => linePrice(line) * line.qty))
  // A gift out of the dishes that count is counted along with them.
  const counted = giftItemIds.some((id) => scopeItemIds.includes(id)) ? giftQty : 0
  const missing = Math.max(0, minQty + counted - ordered(scopeItemIds))
  return {
    offer,
    missing: worth < (minTotal ?? 0) ? -1 : missing,
    hasGift: ordered(giftItemIds) >= giftQty,
    gifts: giftItemIds.flatMap((id) => itemById.get(id) ?? []).slice(0, choicesShown),
  }
}
