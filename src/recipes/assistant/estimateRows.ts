import type { RecipeEstimateLine, RecipeLineInput } from '../records'

/** A proposed line as somebody corrects it. */
export interface EstimateRow extends Omit<RecipeEstimateLine, 'quantity'> {
  key: number
  quantity: number | null
}

type EstimateStatus = 'new' | 'changed' | 'same'

/** What a proposed line does to the recipe that is there. */
export function estimateLineStatus(
  { ingredientId, quantity }: Pick<EstimateRow, 'ingredientId' | 'quantity'>,
  current: readonly RecipeLineInput[],
): EstimateStatus {
  const line = current.find((one) => one.ingredientId === ingredientId)
  if (!line) return 'new'
  return Math.abs(line.quantity - (quantity ?? 0)) < 0.001 ? 'same' : 'changed'
}

/** The lines to put into the recipe; null while one of them is incomplete. */
export function completeLines(rows: readonly EstimateRow[]): RecipeLineInput[] | null {
  const lines = rows.flatMap(({ ingredientId, quantity }) =>
    ingredientId && quantity && quantity > 0 ? { ingredientId, quantity } : [],
  )
  return lines.length === rows.length ? lines : null
}
