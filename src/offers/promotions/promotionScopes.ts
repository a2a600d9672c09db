import type { PromotionBenefit, PromotionScope } from './records.ts'

/** What can be given on what, the most usual first. */
export const promotionScopes: Record<PromotionScope, readonly PromotionBenefit[]> = {
  item: ['percent', 'amount', 'fixed_price', 'second_cheaper', 'free_item'],
  category: ['percent', 'amount', 'fixed_price', 'second_cheaper', 'free_item'],
  order: ['percent', 'amount'],
  delivery: ['free_delivery'],
}

/** Dishes and categories are chosen one by one; everything else is whole. */
export function picksScope(scope: PromotionScope): boolean {
  return scope === 'item' || scope === 'category'
}
