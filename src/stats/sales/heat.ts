import type { SalesReport } from '../records'

export const hours = Array.from({ length: 24 }, (_, hour) => hour)

export interface HeatCell {
  dow: number
  hour: number
  revenue: number
}

/** A week of hours, Monday first, those without sales among them. */
export function heatRows(heatmap: SalesReport['heatmap']): HeatCell[][] {
  const sold = new Map(heatmap.map(({ dow, hour, revenue }) => [`${dow} ${hour}`, revenue]))
  return Array.from({ length: 7 }, (_, dow) =>
    hours.map((hour) => ({ dow, hour, revenue: sold.get(`${dow} ${hour}`) ?? 0 })),
  )
}

/** The stronger, the nearer to the best hour; an hour without sales is hardly there. */
export function heatColour(revenue: number, best: number): string {
  if (revenue <= 0) return 'rgba(var(--v-border-color), 0.06)'
  const strength = 0.15 + (0.8 * revenue) / Math.max(best, 1)
  return `rgba(var(--v-theme-primary), ${strength.toFixed(3)})`
}
