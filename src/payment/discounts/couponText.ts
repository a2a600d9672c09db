/*
 * Puts what a coupon gives into one line of text. A loyalty reward with a known free dish has a
 * sentence of its own; any other coupon is built from a name, a benefit and a cap, and the empty
 * parts are left out.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatMoney, formatNumber } from '@/core/i18n/numbers'
import type { CouponPreview } from './records'

/** What a coupon gives, in one line: "Friday dinner · −10% · at most 30 zł". */
export function couponText(labels: Labels, coupon: CouponPreview, currency: string): string {
  const { name, benefit, maxDiscount, sourceKind, giftItemName } = coupon
  const isReward = sourceKind === 'stamps'
  // Without the name of the dish the reward falls through and is shown by the general reward label
  // alone, unless it has a cap.
  if (isReward && benefit === 'free_item' && giftItemName) {
    return fillText(labels.COUPON_REWARD_ITEM, { '%s': giftItemName })
  }
  // A cap that is missing or 0 gives an empty part.
  const cap = maxDiscount
    ? fillText(labels.COUPON_MAX_DISCOUNT, { '%s': formatMoney(maxDiscount, currency) })
    : ''
  // The filter keeps separators from standing around empty parts. A reward shows its label instead
  // of the coupon's own `name`; 10 percent with a cap of 30 reads "Kolacja · −10% · najwyżej 30,00
  // zł".
  return [isReward ? labels.COUPON_REWARD_NAME : name, benefitText(labels, coupon, currency), cap]
    .filter(Boolean)
    .join(' · ')
}

/**
 * An empty text for a free item, which the caller then filters out.
 */
function benefitText(
  labels: Labels,
  { benefit, value }: Pick<CouponPreview, 'benefit' | 'value'>,
  currency: string,
): string {
  if (benefit === 'percent')
    return fillText(labels.PROMO_BADGE_PERCENT, { '{n}': formatNumber(value) })
  // The minus is set here for an amount, while for a percentage it comes with the label.
  return benefit === 'amount' ? `−${formatMoney(value, currency)}` : ''
}
