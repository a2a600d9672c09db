import { roundTo2 } from '@/core/i18n/units'
import type { RecipeReply } from '../records'
import { madeQtyToSend, type MadeEdit } from './madeQuantity'
import type { ProductionCard } from './productionCard'

/** Of a batch, the quantity that it is written for. */
type BatchRecipe = RecipeReply & { quantity?: number | null }

/**
 * What goes into the quantity that is made. Batches have a recipe for some quantity, dishes of a
 * buffet one for a single guest; where nobody knows how much that is, it stays that.
 */
export function scaledLines(
  card: ProductionCard,
  edit: MadeEdit,
  { quantity, lines }: BatchRecipe,
): RecipeReply['lines'] {
  const made = madeQtyToSend(card, edit) ?? card.plannedQty ?? 0
  const base = card.kind === 'semi' ? quantity || card.plannedQty : card.portion
  const known = base && base > 0 && made > 0
  const factor = known ? made / base : 1
  const times = card.kind === 'semi' ? factor : roundTo2(factor)
  return lines.map((line) => ({ ...line, quantity: handy(line.quantity * times) }))
}

/** As fine as a kitchen scale shows it. */
function handy(quantity: number): number {
  return quantity >= 100 ? Math.round(quantity) : Math.round(quantity * 10) / 10
}
