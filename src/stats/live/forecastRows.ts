import type { FigureRow } from '@/components/office/figure'
import type { Labels } from '@/core/i18n/labels'
import { formatMoney, formatPercent } from '@/core/i18n/numbers'
import type { LiveStats } from './records'

/** What the day should bring, and what it is heading for: below the sales of this moment. */
export function forecastRows(
  labels: Labels,
  { forecast, forecastPct }: Pick<LiveStats, 'forecast' | 'forecastPct'>,
): FigureRow[] {
  if (!forecast) return []
  return [
    [labels.STATS_FORECAST, formatMoney(forecast)],
    [labels.STATS_OUTLOOK, formatPercent(forecastPct)],
  ]
}
