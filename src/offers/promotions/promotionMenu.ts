import type { Promotion, PromotionInput } from './records'

/** A category of the card, as far as promotions look at it. */
export interface PromotedCategory {
  id: string
  name: string
  items: readonly { id: string; name: string; isAlcohol: boolean }[]
}

/** What no promotion may cover or give. */
export interface AlcoholIds {
  items: ReadonlySet<string>
  /** Those that hold nothing else. */
  categories: ReadonlySet<string>
}

export function alcoholOf(menu: readonly PromotedCategory[]): AlcoholIds {
  const items = menu.flatMap((category) => category.items).filter(({ isAlcohol }) => isAlcohol)
  const categories = menu.filter(
    (category) => category.items.length > 0 && category.items.every(({ isAlcohol }) => isAlcohol),
  )
  return {
    items: new Set(items.map(({ id }) => id)),
    categories: new Set(categories.map(({ id }) => id)),
  }
}

type Promoted = Pick<
  PromotionInput,
  'scope' | 'scopeIds' | 'benefit' | 'giftItemId' | 'giftCategoryId'
>

/** Whether a promotion covers or gives alcohol, as some from before the ban do. */
export function touchesAlcohol(promotion: Promoted, { items, categories }: AlcoholIds): boolean {
  const { scope, scopeIds, benefit, giftItemId, giftCategoryId } = promotion
  if (scope === 'item' && scopeIds.some((id) => items.has(id))) return true
  if (scope === 'category' && scopeIds.some((id) => categories.has(id))) return true
  if (benefit !== 'free_item') return false
  return items.has(giftItemId ?? '') || categories.has(giftCategoryId ?? '')
}

/** The campaigns that may put coupons on receipts, the newest first. */
export function couponCampaigns(promotions: readonly Promotion[]): Promotion[] {
  return promotions.filter(({ isActive, receiptMode }) => isActive && receiptMode === 'coupon')
}

/** One campaign issues coupons at a time: the oldest that is within its dates and limits. */
export function couponIssuer(
  promotions: readonly Promotion[],
  today: string,
): Promotion | undefined {
  return couponCampaigns(promotions).findLast(
    ({ dateFrom, dateTo, maxUses, usesCount, maxAmount, amountUsed }) =>
      (!dateFrom || dateFrom <= today) &&
      (!dateTo || dateTo >= today) &&
      (maxUses === null || maxUses > usesCount) &&
      (maxAmount === null || maxAmount > amountUsed),
  )
}
