/*
 * Puts a promotion into words for the managers' list: a badge for what it gives and a line for
 * when it runs. Both only format the fields they are handed, with labels and the money format from
 * the caller.
 */
import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { weekdaysText } from '@/core/i18n/weekdays'
import type { PromotionSwitch } from './records'

/** What a promotion gives, in as few signs as possible: "−15%". */
export function promotionBadgeText(
  labels: Labels,
  { benefit, value }: Pick<PromotionSwitch, 'benefit' | 'value'>,
  money: (amount: number) => string,
): string {
  const percent = { '{n}': formatNumber(value) }
  switch (benefit) {
    case 'percent':
      return fillText(labels.PROMO_BADGE_PERCENT, percent)
    case 'amount':
      return `−${money(value)}`
    case 'fixed_price':
      return money(value)
    case 'second_cheaper':
      return fillText(labels.PROMO_BADGE_SECOND, percent)
    case 'free_item':
      return labels.PROMOS_B_FREEITEM
    // Free delivery, and also any benefit this code doesn't know.
    default:
      return labels.PROMOS_B_FREEDEL
  }
}

type Schedule = Pick<PromotionSwitch, 'dateFrom' | 'dateTo' | 'weekdays' | 'hourFrom' | 'hourTo'>

/** When a promotion runs; nothing when it always does. */
export function promotionScheduleText(labels: Labels, schedule: Schedule): string {
  const { dateFrom, dateTo, weekdays, hourFrom, hourTo } = schedule
  // A missing end becomes "…", so a promotion with only dateTo 2020-03-14 reads "… – 14.03.2020".
  // With neither date the pair is dropped below.
  const days = [dateFrom, dateTo].map((date) => formatDay(date) || '…')
  return joined(
    (dateFrom || dateTo) && days.join(' – '),
    weekdaysText(labels, weekdays),
    (hourFrom || hourTo) && `${hourFrom ?? ''}–${hourTo ?? ''}`,
  )
}
