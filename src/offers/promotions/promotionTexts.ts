/*
 * Puts one promotion into the short texts that describe it: its badge, what it covers, and a line
 * of details. The label tables map each coded value to a label key, and the text functions look
 * that key up in the labels they are given. Money is written by a function that the caller passes
 * in, and gifts are named from the menu that is handed over, so nothing here is stored or fetched.
 */
import { joined, unbroken } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { promotionBadgeText, promotionScheduleText } from '@/menu/manager/promotionTexts'
import type { PromotedCategory } from './promotionMenu'
import { picksScope } from './promotionScopes'
import type { Promotion, PromotionBenefit, PromotionChannel, PromotionScope } from './records'

type Money = (amount: number) => string

/**
 * `satisfies` makes the type check fail when a scope has no label, while the literal keys stay
 * known.
 */
export const scopeLabels = {
  item: 'PROMOS_SCOPE_ITEM',
  category: 'PROMOS_SCOPE_CATEGORY',
  order: 'PROMOS_SCOPE_ORDER',
  delivery: 'PROMOS_SCOPE_DELIVERY',
} as const satisfies Record<PromotionScope, keyof Labels>

export const benefitLabels = {
  percent: 'PROMOS_B_PERCENT',
  amount: 'PROMOS_B_AMOUNT',
  fixed_price: 'PROMOS_B_FIXED',
  second_cheaper: 'PROMOS_B_SECOND',
  free_item: 'PROMOS_B_FREEITEM',
  free_delivery: 'PROMOS_B_FREEDEL',
} as const satisfies Record<PromotionBenefit, keyof Labels>

export const channelLabels = {
  dine_in: 'PROMOS_CH_DINEIN',
  takeout: 'PROMOS_CH_TAKEOUT',
  delivery: 'PROMOS_CH_DELIVERY',
} as const satisfies Record<PromotionChannel, keyof Labels>

/** "−15%", or "2+1 Gratis". */
export function badgeText(labels: Labels, promotion: Promotion, money: Money): string {
  const { benefit, minQty, giftQty } = promotion
  if (benefit !== 'free_item') return promotionBadgeText(labels, promotion, money)
  // Without a minimum one piece earns the gift: minQty null and giftQty 1 start the badge with
  // "1+1".
  return `${minQty ?? 1}+${giftQty} ${labels.COUPON_BENEFIT_FREE_ITEM}`
}

/** "Wybrane dania (4)" */
export function scopeText(labels: Labels, { scope, scopeIds }: Promotion): string {
  const name = labels[scopeLabels[scope]]
  return picksScope(scope) ? `${name} (${scopeIds.length})` : name
}

/** Where and when a promotion holds, from how much on, and how much it has given. */
export function detailsText(
  labels: Labels,
  promotion: Promotion,
  menu: readonly PromotedCategory[],
  money: Money,
): string {
  const { channels, minTotal, maxDiscountPerUse, minQty, usesCount, amountUsed } = promotion
  const gift = giftText(promotion, menu, money)
  // As long as nothing has been taken off, the count stands alone, without an amount.
  const used = amountUsed > 0 ? unbroken(`${usesCount} / ${money(amountUsed)}`) : usesCount
  // Limits are tested against null, so a limit of 0 is still written out. No channels at all means
  // every channel, and then the label for all of them takes their place.
  return joined(
    channels.map((channel) => labels[channelLabels[channel]]).join(', ') || labels.PROMOS_CH_ALL,
    promotionScheduleText(labels, promotion),
    minTotal !== null && `${labels.PROMOS_MIN_TOTAL}: ${money(minTotal)}`,
    maxDiscountPerUse !== null && `${labels.PROMOS_MAX_PER_ORDER}: ${money(maxDiscountPerUse)}`,
    minQty !== null && `${labels.PROMOS_MIN_QTY}: ${minQty}`,
    gift && `${labels.PROMOS_GIFT_ITEM}: ${gift}`,
    `${labels.PROMOS_USED}: ${used}`,
  )
}

function giftText(
  { benefit, giftItemId, giftCategoryId, giftMaxPrice }: Promotion,
  menu: readonly PromotedCategory[],
  money: Money,
): string {
  if (benefit !== 'free_item') return ''
  // A gift dish that is no longer on the menu isn't found, and the gift category is tried next.
  const dish = giftItemId && dishChoices(menu).find(({ value }) => value === giftItemId)
  if (dish) return dish.title
  const category = menu.find(({ id }) => id === giftCategoryId)?.name ?? ''
  // The price limit is only written behind a category that was found; otherwise the text is empty
  // and the details leave out the gift's label too.
  return category && giftMaxPrice !== null ? `${category} ≤ ${money(giftMaxPrice)}` : category
}

/** Every dish to choose from: two of the same name are told apart by their categories. */
export function dishChoices(menu: readonly PromotedCategory[]) {
  return menu.flatMap(({ name: category, items }) =>
    items.map(({ id, name }) => ({ value: id, title: `${name} (${category})` })),
  )
}
