import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { StatsTargets } from '../records'

export type LimitKey = keyof StatsTargets

export type CostColour = 'primary' | 'success' | 'warning' | 'error'

export const noLimits: StatsTargets = {
  foodCostTarget: null,
  laborTarget: null,
  primeCostTarget: null,
  varianceThreshold: null,
}

/** Up to where a venue without a limit of its own is well, and up to where it is only doubtful. */
type TypicalLimits = readonly [green: number, amber: number]

/** In the trade. */
export const typicalLimits = {
  foodCostTarget: [35, 45],
  laborTarget: [30, 40],
  primeCostTarget: [65, 75],
} satisfies Partial<Record<LimitKey, TypicalLimits>>

interface LimitWords {
  title: LabelKey
  what: LabelKey
  how: LabelKey
}

export const limitWords: Record<LimitKey, LimitWords> = {
  foodCostTarget: {
    title: 'STATS_FOOD_COST',
    what: 'STATS_LIMIT_WHAT_FOOD',
    how: 'STATS_LIMIT_HOW',
  },
  laborTarget: {
    title: 'STATS_LABOR_COST',
    what: 'STATS_LIMIT_WHAT_LABOR',
    how: 'STATS_LIMIT_HOW',
  },
  primeCostTarget: {
    title: 'STATS_PRIME_COST',
    what: 'STATS_LIMIT_WHAT_PRIME',
    how: 'STATS_LIMIT_HOW',
  },
  varianceThreshold: {
    title: 'STATS_VARIANCE',
    what: 'STATS_LIMIT_WHAT_VARIANCE',
    how: 'STATS_LIMIT_HOW_VARIANCE',
  },
}

function isSet(limit: number | null): limit is number {
  return limit !== null && limit > 0
}

/** A cost in percent of sales. Nothing spent says nothing: it gets no verdict. */
export function costColour(
  percent: number,
  limit: number | null,
  [green, amber]: TypicalLimits,
): CostColour {
  if (percent === 0) return 'primary'
  return isSet(limit) ? verdict(percent, limit, limit * 1.15) : verdict(percent, green, amber)
}

/** What stocktakes missed, in percent of what the sold ingredients cost. */
export function varianceColour(percent: number, limit: number | null): CostColour {
  if (percent <= 0) return 'success'
  return isSet(limit) ? verdict(percent, limit, 2 * limit) : verdict(percent, 1, 2)
}

function verdict(percent: number, green: number, amber: number): CostColour {
  if (percent <= green) return 'success'
  return percent <= amber ? 'warning' : 'error'
}

/** "limit 35 % (typowy)": says under a coloured figure what its colour goes by. */
export function limitLine(labels: Labels, key: LimitKey, limits: StatsTargets): string {
  const limit = limits[key]
  if (key === 'varianceThreshold') {
    return isSet(limit) ? withPercent(labels.STATS_LIMIT_ALARM, limit) : labels.STATS_LIMIT_NO_ALARM
  }
  return isSet(limit)
    ? withPercent(labels.STATS_LIMIT, limit)
    : withPercent(labels.STATS_LIMIT_TYPICAL, typicalLimits[key][0])
}

function withPercent(label: string, percent: number): string {
  const text = fillPlaceholders(label, { n: formatNumber(percent, { max: 1 }) })
  return text.replace(/(\d)%/g, '$1\u00a0%')
}

/** What a typed limit is stored as: nothing and zero take it away. */
export function storedLimit(typed: number | null): number | null {
  if (typed === null || typed <= 0) return null
  return Math.round(typed * 100) / 100
}
