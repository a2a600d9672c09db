import type { Labels } from '@/core/i18n/labels'
import { roundTo2, splitUnitAmount } from '@/core/i18n/units'
import { kitchenUnits } from '@/station/stationTexts'

/**
 * A quantity as a field shows it: from a thousand grams on in kilograms with two decimals. Left as
 * it is, what the field says still means the quantity itself: 1387.5 g are shown as 1.39 kg, and
 * nobody has made 1390.
 */
export function shownAmount(
  labels: Labels,
  amount: number | null,
  unit: string | null | undefined,
) {
  const { value, unit: shownUnit, factor } = splitUnitAmount(amount, unit, kitchenUnits(labels))
  return {
    value,
    unit: shownUnit,
    /** How much of the quantity's own unit one of the shown is. */
    factor,
    /** What a number in the field stands for, in the unit of the quantity. */
    read(typed: number | null): number | null {
      if (typed === value) return amount
      return typed === null ? null : roundTo2(typed * factor)
    },
  }
}

export type ShownAmount = ReturnType<typeof shownAmount>
