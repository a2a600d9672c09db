import type { IngredientBulkBoard, StockAnswer, UnstockedIngredient } from './records'

/** What is to become of an ingredient without stock; maybe not yet with what. */
export interface StockDecision {
  action: StockAnswer['action']
  productId?: string | null
  /** What one unit of the card holds of the ingredient. */
  perUnit?: number | null
  targetId?: string | null
}

/** What is proposed with an action. */
export function firstDecision(
  { linkOptions, mergeOptions }: UnstockedIngredient,
  action: StockDecision['action'],
): StockDecision {
  if (action === 'merge') return { action, targetId: mergeOptions[0]?.id ?? null }
  if (action === 'card') return { action }
  const [card] = linkOptions
  return { action, productId: card?.id ?? null, perUnit: card?.perUnit ?? null }
}

export function withCard(
  { linkOptions }: UnstockedIngredient,
  productId: string | null,
): StockDecision {
  const perUnit = linkOptions.find(({ id }) => id === productId)?.perUnit ?? null
  return { action: 'link', productId, perUnit }
}

/** What is sent; null as long as something is missing. */
export function stockAnswer(
  ingredientId: string,
  { action, productId, perUnit, targetId }: StockDecision,
): StockAnswer | null {
  if (action === 'card') return { ingredientId, action }
  if (action === 'merge') return targetId ? { ingredientId, action, targetId } : null
  if (!productId) return null
  const content = perUnit && perUnit > 0 ? { ingredientPerUnit: perUnit } : {}
  return { ingredientId, action, productId, ...content }
}

/** The likely cards first, then all others that feed nothing. */
export function cardChoices(
  { linkOptions }: UnstockedIngredient,
  { freeCards }: Pick<IngredientBulkBoard, 'freeCards'>,
) {
  const likely = linkOptions.map(({ id }) => id)
  return [...linkOptions, ...freeCards.filter(({ id }) => !likely.includes(id))]
}

/** The likely ones first, then all others of the same unit by name. */
export function mergeChoices(
  { id, unit, mergeOptions }: UnstockedIngredient,
  { mergeTargets }: Pick<IngredientBulkBoard, 'mergeTargets'>,
) {
  const listed = [id, ...mergeOptions.map((one) => one.id)]
  const others = mergeTargets.filter((one) => one.unit === unit && !listed.includes(one.id))
  return [...mergeOptions, ...others.sort((a, b) => a.name.localeCompare(b.name, 'pl'))]
}
