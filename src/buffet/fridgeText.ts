/*
 * Puts into words how much of something comes from the fridge, and from which day if one is given.
 * An empty day counts as none.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatUnitAmount, type UnitLabels } from '@/core/i18n/units'
import { dayText } from './dayTexts'

/** "w tym z lodówki 1,5 kg (z 07.03)" */
export function fridgeIncludedText(
  labels: Labels,
  units: UnitLabels,
  { qty, day }: { qty: number; day?: string },
  unit: string,
): string {
  const amount = formatUnitAmount(qty, unit, units)
  return day
    ? fillText(labels.BUFFET_FRIDGE_INCLUDED, { '%q': amount, '%d': dayText(day) })
    : `${labels.BUFFET_FROM_FRIDGE}: ${amount}`
}
