import { formatDay } from '@/core/i18n/dates'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { daysBetween, isDay } from '@/core/time/days'
import type { CoverageCounts } from '../coverageText'
import type { BuffetEvent, RecipeCoverage } from '../menu/records'

export function eventName({ eventLabel, label, name }: BuffetEvent): string {
  return eventLabel || label || name
}

export function coverageCounts(coverage?: RecipeCoverage | null): CoverageCounts {
  const { total = 0, with: known = 0, incomplete = 0 } = coverage ?? {}
  return { total, incomplete, ready: Math.max(0, known - incomplete) }
}

/** Some dishes have no recipe at all, so that what they take can't be counted. */
export function isUncounted(coverage?: RecipeCoverage | null): coverage is RecipeCoverage {
  return !!coverage && coverage.total > 0 && coverage.with < coverage.total
}

/** Null without a date. */
export function daysUntil(date: string, today: string): number | null {
  return isDay(date) ? daysBetween(today, date) : null
}

export function whenText(labels: Labels, date: string, today: string): string {
  const days = daysUntil(date, today)
  if (days === null) return formatDay(date)
  if (days === 0) return labels.EVENT_TODAY
  if (days === 1) return labels.EVENT_TOMORROW
  return formatPlural(labels.EVENT_IN_DAYS_CNT, { n: days })
}

/** From a week before on, it is time to get ready. */
export function isNear(date: string, today: string): boolean {
  return (daysUntil(date, today) ?? 99) <= 7
}
