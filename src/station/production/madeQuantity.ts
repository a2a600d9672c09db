import type { Labels } from '@/core/i18n/labels'
import { roundTo2 } from '@/core/i18n/units'
import { shownAmount } from '@/prep/shownAmount'
import type { ProductionCard } from './productionCard'

/** What a cook typed as made, in the card's own unit; null for an emptied box, nothing for the plan. */
export type MadeEdit = number | null | undefined

type Planned = Pick<ProductionCard, 'plannedQty' | 'unit'>

const sameBelow = 0.005

export function differs(one: number, other: number): boolean {
  return Math.abs(one - other) >= sameBelow
}

/** The number in the box, in the unit that is handy for the planned quantity. */
export function shownQuantity(labels: Labels, { plannedQty, unit }: Planned, edit: MadeEdit) {
  const plan = shownAmount(labels, plannedQty, unit)
  const value = typeof edit === 'number' ? roundTo2(edit / plan.factor) : null
  return { unit: plan.unit, value: edit === undefined ? plan.value : value }
}

export function editOf(labels: Labels, { plannedQty, unit }: Planned, typed: number | null) {
  const made = shownAmount(labels, plannedQty, unit).read(typed)
  const isPlan = made !== null && !differs(made, plannedQty ?? 0)
  return isPlan ? undefined : made
}

/** What is reported as made; without it the platform takes the plan. */
export function madeQtyToSend({ plannedQty }: Planned, edit: MadeEdit): number | undefined {
  return edit && edit > 0 && differs(edit, plannedQty ?? 0) ? edit : undefined
}
