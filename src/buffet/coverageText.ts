import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'

/** How many dishes can be cooked and bought for as they stand. */
export interface CoverageCounts {
  total: number
  /** Their recipes are whole. */
  ready: number
  incomplete: number
}

/** "receptury: 8 z 10 · 2 niepełne" */
export function coverageText(labels: Labels, { total, ready, incomplete }: CoverageCounts): string {
  const text = formatPlural(labels.EVENT_RECIPES_CHIP, { n: ready, m: total })
  if (incomplete <= 0) return text
  return `${text} · ${formatPlural(labels.EVENT_RECIPES_INCOMPLETE_CNT, { n: incomplete })}`
}

/** Some dishes have no recipe, or one that lacks lines. */
export function lacksRecipes({ total, ready, incomplete }: CoverageCounts): boolean {
  return ready < total || incomplete > 0
}
