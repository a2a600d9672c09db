/*
 * Fills the label about a sent notification with its local day and time and the number of guests.
 */
import { formatLocally } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import type { Promotion } from './records'

/** When guests were told of a promotion, and how many. */
export function sentText(
  labels: Labels,
  { notifiedAt, notifiedCount }: Pick<Promotion, 'notifiedAt' | 'notifiedCount'>,
): string {
  // NaN gives an invalid date where no moment is stored; null itself would be read as the start of
  // 1970.
  const moment = new Date(notifiedAt ?? NaN)
  const twoDigits = '2-digit'
  const time = { day: twoDigits, month: twoDigits, hour: twoDigits, minute: twoDigits } as const
  const s = formatLocally(moment, time) ?? ''
  return fillPlaceholders(labels.PROMO_NOTIFY_SENT, { s, n: String(notifiedCount ?? 0) })
}
