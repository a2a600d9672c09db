import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { BuffetPlanItem } from '../../src/buffet/day/records.ts'

/** A dish that was made, and what became of it. */
export type CookedDish = Pick<
  BuffetPlanItem,
  'costTotal' | 'prepareTotal' | 'returnedQty' | 'staffQty' | 'wasteQty'
>

/** What cooked dishes were worth, and what of that the guests didn't eat. */
export function cookedWorth(dishes: readonly CookedDish[]) {
  const worth = (part: (dish: CookedDish) => number | null) =>
    sumMoney(dishes.map((dish) => (dish.costTotal * (part(dish) ?? 0)) / (dish.prepareTotal || 1)))
  const producedValue = sumMoney(dishes.map(({ costTotal }) => costTotal))
  const returnedValue = worth(({ returnedQty }) => returnedQty)
  return {
    producedValue,
    returnedValue,
    staffValue: worth(({ staffQty }) => staffQty),
    wasteValue: worth(({ wasteQty }) => wasteQty),
    /** Without what another day's guests get. */
    realCost: roundMoney(producedValue - returnedValue),
  }
}

export function wastePct(wasteValue: number, producedValue: number): number {
  return producedValue ? roundMoney((wasteValue / producedValue) * 100) : 0
}
