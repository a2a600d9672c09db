import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { labelText, type Labels } from '@/core/i18n/labels'
import type { ScheduleWarning } from '../records'
import { hoursText } from '../scheduleVocabulary'

/** A note of a kind that this build doesn't know stands there by its own key, or by its code. */
export function warningText(labels: Labels, { code, minutes, of, n }: ScheduleWarning): string {
  const key = `SCHED_W_${code.toUpperCase()}`
  const text = labelText(labels, key)
  return fillPlaceholders(text === key ? labelText(labels, code) : text, {
    h: hoursText(minutes ?? 0),
    l: hoursText(of ?? 0),
    n: String(n ?? ''),
    m: String(of ?? ''),
  })
}
