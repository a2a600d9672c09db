import { byName } from '@/core/i18n/nameOrder'
import type { FreeCard, IngredientBulkBoard, StockAnswer, UnstockedIngredient } from './records'

/** What is to become of an ingredient without stock; maybe not yet with what. */
export interface StockDecision {
  action: StockAnswer['action']
  productId?: string | null
  /** What one unit of the card holds of the ingredient. */
  perUnit?: number | null
  targetId?: string | null
  /** What the card or the other ingredient is called: it may be offered no more. */
  name?: string
}

/** What is proposed with an action. */
export function firstDecision(
  { linkOptions, mergeOptions }: UnstockedIngredient,
  action: StockDecision['action'],
): StockDecision {
  if (action === 'merge') return withTarget(mergeOptions[0])
  return action === 'link' ? withCard(linkOptions[0]) : { action }
}

export function withCard(card?: FreeCard & { perUnit?: number }): StockDecision {
  const { id: productId = null, perUnit = null, name } = card ?? {}
  return { action: 'link', productId, perUnit, name }
}

export function withTarget(target?: { id: string; name: string }): StockDecision {
  return { action: 'merge', targetId: target?.id ?? null, name: target?.name }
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
  return [...mergeOptions, ...others.sort(byName)]
}
