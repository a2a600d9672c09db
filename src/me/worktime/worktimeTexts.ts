/*
 * Puts a person's working time into words, with the labels handed in by the caller.
 */
import { clockText } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { WorktimeMe } from '../records'

/** Since when somebody works, or when their shift will begin. */
export function workText({ clockedIn, since, planned }: WorktimeMe, labels: Labels): string {
  // Without a time to show, `trim` removes the space left after the label.
  if (clockedIn) return `${labels.WORKTIME_ON_CLOCK} ${clockText(since)}`.trim()
  if (!planned) return labels.WORKTIME_OFF
  // "15:00:00" becomes "15:00"; an empty end is dropped, so that no dash trails behind the start.
  const span = [planned.start, planned.end].filter(Boolean).map((time) => time.slice(0, 5))
  return fillPlaceholders(labels.WORKTIME_PLANNED, { h: span.join('–') })
}

/** "7,25 godz." */
export function workedText(hours: number, { UNIT_HOURS }: Labels): string {
  return `${formatNumber(hours, { max: 2 })} ${UNIT_HOURS}`
}
