/*
 * Works out what a dish costs under its promotion and writes the short badge that tells of it. The
 * two go separate ways: the price rests on `promoPrice` alone, while the badge is built from the
 * kind and its value, followed by the conditions.
 */
import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { MenuBoardItem, MenuItemPromo } from '@/menu/records'

type Priced = Pick<MenuBoardItem, 'price' | 'promo'>

/** What a dish costs today. */
export function effectivePrice({ price, promo }: Priced): number {
  // A `promoPrice` of 0 counts as a price; just a missing one falls back to the usual.
  return promo?.promoPrice ?? price
}

export function isReduced(item: Priced): boolean {
  return effectivePrice(item) < item.price
}

/** What a promotion gives, from how many pieces on and until when: "−15% · do 5.01". */
export function promoBadge(
  labels: Labels,
  promo: MenuItemPromo | undefined,
  money: (amount: number) => string,
): string {
  const benefit = promo && benefitText(labels, promo, money)
  if (!benefit) return ''
  const { minQty = 1, endsAt, endsDate } = promo
  const from =
    minQty > 1 ? ` ${fillText(labels.PROMO_BADGE_MINQTY, { '{n}': String(minQty) })}` : ''
  // A time of day wins over a date, so a promotion with both shows the time.
  const end = endsAt || formatDay(endsDate)
  const until = end && ` · ${fillText(labels.PROMO_UNTIL, { '{t}': end })}`
  return benefit + from + until
}

function benefitText(
  labels: Labels,
  { kind, value, promoPrice }: MenuItemPromo,
  money: (amount: number) => string,
): string {
  switch (kind) {
    case 'percent':
      return fillText(labels.PROMO_BADGE_PERCENT, { '{n}': formatNumber(value) })
    case 'amount':
      return `−${money(value)}`
    case 'fixed_price':
      // With value 20 and `promoPrice` 19 the badge says 19, the same as the price.
      return money(promoPrice ?? value)
    case 'second_cheaper':
      return fillText(labels.PROMO_BADGE_SECOND, { '{n}': formatNumber(value) })
    default:
      return ''
  }
}
