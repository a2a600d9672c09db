import { clockText, formatLocally } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { addDays } from '@/core/time/days'
import { daySpanText, type Period } from '../period/schedulePeriod'
import type { SchedulePublication, ScheduleReplies, ScheduleState } from '../records'

/** The days of the period that are out, next to each other ones together. */
function publishedSpans(
  days: readonly { day: string }[],
  publications: readonly SchedulePublication[],
): Period[] {
  const spans: Period[] = []
  for (const { day } of days) {
    if (!publications.some(({ fromDay, toDay }) => fromDay <= day && day <= toDay)) continue
    const last = spans.at(-1)
    if (last && addDays(last.to, 1) === day) last.to = day
    else spans.push({ from: day, to: day })
  }
  return spans
}

/** When the period was published, and by whom; which days of it, unless all. */
export function publicationText(
  labels: Labels,
  { days, publications }: Pick<ScheduleState, 'days' | 'publications'>,
): { text: string; isWhole: boolean } | null {
  const [latest] = publications
  if (!latest) return null
  const { publishedAt, publishedByName } = latest
  const date = formatLocally(new Date(publishedAt), { day: 'numeric', month: 'short' })
  const text = publishedByName
    ? fillPlaceholders(labels.SCHED_PUBLISHED_AT, { d: date, n: publishedByName })
    : fillPlaceholders(labels.SCHED_PUBLISHED_ON, { d: date })

  const spans = publishedSpans(days, publications)
  const isWhole = spans[0]?.from === days[0]?.day && spans[0]?.to === days.at(-1)?.day
  if (isWhole || !spans.length) return { text, isWhole: true }
  const listed = spans.map((span) => daySpanText(span)).join(', ')
  const only = fillPlaceholders(labels.SCHED_PUBLISHED_ONLY, { p: listed })
  return { text: `${text} · ${only}`, isWhole: false }
}

/** What has come of a publication: who hears of it, and when. */
export function publishedNotice(
  labels: Labels,
  { notice, skippedPast }: ScheduleReplies['publish'],
): string {
  const { now = 0, later = 0, at } = notice ?? {}
  const told = now + later
  return [
    labels.SCHED_PUBLISHED,
    told ? formatPlural(labels.SCHED_PUB_TOLD_N, { n: told }) : labels.SCHED_PUB_NOBODY,
    later &&
      fillPlaceholders(formatPlural(labels.SCHED_PUB_LATER_N, { n: later }), { t: clockText(at) }),
    skippedPast && formatPlural(labels.SCHED_PUB_SKIPPED_N, { n: skippedPast }),
  ]
    .filter(Boolean)
    .join(' ')
}

/** The days of a running period that are over: nothing changes in them any more. */
export function pastPart({ from, to }: Period, today: string): Period | null {
  return from < today && today <= to ? { from, to: addDays(today, -1) } : null
}
