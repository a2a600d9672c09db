import type { Labels } from '@/core/i18n/labels'
import { countedText } from '../countingTexts'

/** What came or went between the counting and the approval: "przybyło 2 kg". */
export function movementText(labels: Labels, moved: number, unit: string): string {
  if (!moved) return '—'
  const direction = moved > 0 ? labels.STOCKTAKE_PV_IN : labels.STOCKTAKE_PV_OUT
  return `${direction} ${countedText(labels, Math.abs(moved), unit)}`
}
