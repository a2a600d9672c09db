/*
 * Picks the label that fits a request's state and its reader, and fills in the name and the time.
 * The checks run from the strongest fact down: a set time, somebody else's request, a declined
 * time, then urgency.
 */
import { fillText } from '@/core/i18n/fillText'
import { dateFormat } from '@/core/i18n/formatters'
import type { Labels } from '@/core/i18n/labels'
import { numberLocale } from '@/core/i18n/numbers'
import type { SupportRequest } from './records'

/** How the request for a consultation stands, for the person who reads it. */
export function supportRequestText(
  labels: Labels,
  request: SupportRequest,
  timeZone: string,
): string {
  const { status, mine, urgent, requesterName, scheduledAt, declinedSlot } = request
  const texts = (time: string | null) => ({
    '%n': requesterName || '—',
    '%s': time ? consultationTime(time, timeZone) : '',
  })
  if (status === 'scheduled') {
    return fillText(mine ? labels.SUPPORT_REQ_AT : labels.SUPPORT_REQ_AT_OTHER, texts(scheduledAt))
  }
  // Has to come before the declined time, which is told only to the person who asked.
  if (!mine) return fillText(labels.SUPPORT_REQ_WAIT_OTHER, texts(null))
  if (declinedSlot) return fillText(labels.SUPPORT_REQ_DECLINED, texts(declinedSlot))
  return urgent ? labels.SUPPORT_REQ_URGENT_SENT : labels.SUPPORT_REQ_WAIT
}

/** "piątek, 01.01, 14:30", on the venue's clock. */
function consultationTime(time: string, timeZone: string): string {
  // `timeZone` keeps the device's own zone out of it, and `h23` makes midnight 00 and not 24.
  return dateFormat(numberLocale(), {
    weekday: 'long',
    day: '2-digit',
    month: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
    timeZone,
  }).format(new Date(time))
}
