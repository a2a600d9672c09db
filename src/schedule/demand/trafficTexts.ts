/*
 * Turns a traffic comparison into short texts in the user's language: the period behind it, the
 * source of a capacity, and what to make of the plan. The functions keep no state; labels come in
 * as an argument, and skills get their names through the shared schedule vocabulary. Findings are
 * either one reason why nothing can be judged, a list of gaps, or one line saying that the plan
 * fits.
 */
import { formatIsoDay } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { shortWeekday } from '@/core/i18n/weekdays'
import type { ScheduleSkill } from '../records'
import { functionWords, shiftSpanText } from '../scheduleVocabulary'
import type { TrafficComparison, TrafficFunction, TrafficGap, TrafficHour } from './records'

interface FunctionWords {
  /** What is counted. */
  what: LabelKey
  /** How much of it one person manages. */
  capacity: LabelKey
}

/**
 * Partial, since not every skill has something that is counted; whoever looks one up has to expect
 * nothing.
 */
export const trafficWords: Partial<Record<ScheduleSkill, FunctionWords>> = {
  kitchen: { what: 'SCHED_TRAFFIC_WHAT_KITCHEN', capacity: 'SCHED_SUGGEST_CAP_KITCHEN' },
  bar: { what: 'SCHED_TRAFFIC_WHAT_BAR', capacity: 'SCHED_SUGGEST_CAP_BAR' },
  waiter: { what: 'SCHED_TRAFFIC_WHAT_WAITER', capacity: 'SCHED_TRAFFIC_CAP_WAITER' },
}

/**
 * An unknown need, null or undefined, makes an hour neither short nor idle. A need of 0 is known:
 * with one person planned the hour is idle.
 */
export function isShort({ need, planned }: TrafficHour): boolean {
  return need != null && need > planned
}

export function isIdle({ need, planned }: TrafficHour): boolean {
  return need != null && need < planned
}

/** How it is known what one person manages. */
export function sourceText(labels: Labels, { source, samples, slowHours }: TrafficFunction) {
  if (source === 'manual') return labels.SCHED_SUGGEST_SRC_MANUAL
  if (source === 'none') return labels.SCHED_TRAFFIC_SRC_NONE
  // Without slow hours the second part is false, so that no "0 hours" is told.
  return joined(
    formatPlural(labels.SCHED_TRAFFIC_SRC_HISTORY_CNT, { n: samples }),
    slowHours > 0 && formatPlural(labels.SCHED_TRAFFIC_SLOW_CNT, { n: slowHours }),
  )
}

/**
 * Lower case, since the names stand within a sentence: "kuchnia, bar" or "bar + sala".
 */
function namesOf(labels: Labels, skills: readonly ScheduleSkill[], separator: string): string {
  return skills.map((skill) => labels[functionWords[skill].label].toLowerCase()).join(separator)
}

/** From which days the traffic is known, a line each. */
export function periodTexts(labels: Labels, comparison: TrafficComparison): string[] {
  const { from, to, saleDays, perWeekday, groups } = comparison
  const day = (one: string) => formatIsoDay(one, { day: 'numeric', month: 'short' })
  // A group of one says nothing about sharing work. Where no larger one is left, the line is left
  // out altogether.
  const together = groups.filter((group) => group.length > 1)
  return [
    fillPlaceholders(labels.SCHED_TRAFFIC_PERIOD, {
      p: `${day(from)} – ${day(to)}`,
      n: formatPlural(labels.SCHED_TRAFFIC_DAYS_CNT, { n: saleDays }),
    }),
    perWeekday.map((count, weekday) => `${shortWeekday(weekday)} ${count}`).join(' · '),
    ...(together.length
      ? [
          fillPlaceholders(labels.SCHED_TRAFFIC_GROUPS, {
            g: together.map((group) => namesOf(labels, group, ' + ')).join('; '),
          }),
        ]
      : []),
  ]
}

/** "pt. 20:00–21:00: za mało ludzi — potrzeba 5, w planie 3". */
export function gapText(label: string, gap: TrafficGap): string {
  // The label decides whether it reads as too few or too many; the placeholders are the same for
  // both.
  return fillPlaceholders(label, {
    d: shortWeekday(gap.weekday),
    h: shiftSpanText(gap),
    n: formatNumber(gap.need),
    p: formatNumber(gap.planned),
  })
}

/**
 * Without a tone it is a plain remark, as when there are too few sale days.
 */
interface Finding {
  text: string
  tone?: 'error' | 'warning' | 'success'
}

/** How many are told of each kind; the hours below tell the rest. */
const most = 4

/** Where plan and traffic disagree, or why nobody can say. */
export function findings(labels: Labels, comparison: TrafficComparison): Finding[] {
  const { enough, missing, short, idle } = comparison
  // This comes first: after too few days neither a capacity nor a gap would mean much.
  if (!enough) return [{ text: labels.SCHED_TRAFFIC_NODATA }]
  // One unknown capacity is enough to hold back the gaps, even those that were found.
  if (missing.length) {
    const f = namesOf(labels, missing, ', ')
    return [{ text: fillPlaceholders(labels.SCHED_TRAFFIC_NEED_CAP, { f }), tone: 'warning' }]
  }
  // Too few people come before too many, and the limit holds for each kind apart: six short gaps
  // and one idle make 4 + 1 = 5 lines.
  const found: Finding[] = [
    ...short
      .slice(0, most)
      .map((gap) => ({ text: gapText(labels.SCHED_TRAFFIC_SHORT, gap), tone: 'error' as const })),
    ...idle
      .slice(0, most)
      .map((gap) => ({ text: gapText(labels.SCHED_TRAFFIC_IDLE, gap), tone: 'warning' as const })),
  ]
  return found.length ? found : [{ text: labels.SCHED_TRAFFIC_MATCH, tone: 'success' }]
}
