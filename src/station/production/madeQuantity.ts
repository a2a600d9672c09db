import { roundTo2, splitUnitAmount, type UnitLabels } from '@/core/i18n/units'
import type { ProductionCard } from './productionCard'

/** What a cook typed as made, in the card's own unit; null for an emptied box, nothing for the plan. */
export type MadeEdit = number | null | undefined

type Planned = Pick<ProductionCard, 'plannedQty' | 'unit'>

const sameBelow = 0.005

export function differs(one: number, other: number): boolean {
  return Math.abs(one - other) >= sameBelow
}

/** The number in the box, in the unit that is handy for the planned quantity. */
export function shownQuantity({ plannedQty, unit }: Planned, edit: MadeEdit, units: UnitLabels) {
  const plan = splitUnitAmount(plannedQty, unit, units)
  if (edit === undefined) return plan
  return { ...plan, value: edit === null ? null : roundTo2(edit / plan.factor) }
}

/**
 * What a typed number means. The box shows 1387.5 g as 1.39 kg: whoever leaves that as it is, or
 * types it again, means the plan and not 1390 g.
 */
export function editOf(card: Planned, typed: number | null): MadeEdit {
  if (typed === null) return null
  const { value, factor } = splitUnitAmount(card.plannedQty, card.unit)
  const quantity = roundTo2(typed * factor)
  const isPlan = typed === value || !differs(quantity, card.plannedQty ?? 0)
  return isPlan ? undefined : quantity
}

/** What is reported as made; without it the platform takes the plan. */
export function madeQtyToSend({ plannedQty }: Planned, edit: MadeEdit): number | undefined {
  return edit && edit > 0 && differs(edit, plannedQty ?? 0) ? edit : undefined
}
