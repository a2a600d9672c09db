import { roundMoney } from '@/core/money'
import type { BaseUnit, Ingredient } from '@/recipes/records'
import { hasQuantities } from '@/recipes/wizard/proposals'
import type { BuffetRecipeInput, BuffetRecipeProposal, BuffetRecipeProposalLine } from './records'

/** A proposed line as people put it right. */
export interface RecipeDraftLine {
  /** Only the screen knows it. */
  key: number
  /** Null is a new ingredient, which gets the line's name. */
  ingredientId: string | null
  name: string
  quantity: number | null
  unit: BaseUnit
  /** What the server said, until somebody chooses an ingredient. */
  noCard?: boolean
  semi?: boolean
}

export interface BuffetRecipeDraft {
  itemId: string
  name: string
  lines: RecipeDraftLine[]
  ticked: boolean
}

/** What a venue has for its recipes. */
export interface Larder {
  ingredients: readonly Ingredient[]
  /** The ingredients that can be ordered; null where nobody can tell. */
  cardIngredientIds: readonly string[] | null
}

let lastKey = 0

/** Recipes count in grams, millilitres and pieces; what has no unit is weighed. */
export function recipeUnitOf(unit: string | null | undefined): BaseUnit {
  const known = (unit || 'g').toLowerCase()
  return known === 'g' || known === 'ml' ? known : 'pcs'
}

export function roundRecipeQty(quantity: number): number {
  return Math.max(0.01, roundMoney(quantity))
}

/** A line of an ingredient that somebody adds; how much of it is still to be said. */
export function addedLine({ id, name, unit }: Ingredient): RecipeDraftLine {
  return { key: ++lastKey, ingredientId: id, name, unit: recipeUnitOf(unit), quantity: null }
}

function draftLine(line: BuffetRecipeProposalLine, { ingredients }: Larder): RecipeDraftLine {
  const known = ingredients.find(({ id }) => id === line.ingredientId)
  const quantity = Number(line.qty ?? line.quantity)
  return {
    key: ++lastKey,
    ingredientId: line.ingredientId || null,
    name: line.name || known?.name || '',
    quantity: quantity > 0 ? quantity : null,
    unit: recipeUnitOf(known?.unit || line.unit),
    ...(typeof line.noCard === 'boolean' && { noCard: line.noCard }),
    ...(typeof line.semi === 'boolean' && { semi: line.semi }),
  }
}

/** The rows with one more; what is proposed anew takes the place of the earlier proposal. */
export function addRecipeProposalRow(
  rows: readonly BuffetRecipeDraft[],
  { itemId, itemName, lines }: BuffetRecipeProposal,
  items: readonly { id: string; name: string }[],
  larder: Larder,
): BuffetRecipeDraft[] {
  const row = {
    itemId,
    name: items.find(({ id }) => id === itemId)?.name || itemName || '—',
    lines: lines.map((line) => draftLine(line, larder)),
    ticked: true,
  }
  const isThere = rows.some((one) => one.itemId === itemId)
  return isThere ? rows.map((one) => (one.itemId === itemId ? row : one)) : [...rows, row]
}

/** The line with another ingredient, or with a new one of its own name. */
export function withIngredient(
  { key, name, quantity, unit }: RecipeDraftLine,
  ingredient: Ingredient | undefined,
): RecipeDraftLine {
  const ingredientId = ingredient?.id ?? null
  return { key, name, quantity, ingredientId, unit: recipeUnitOf(ingredient?.unit ?? unit) }
}

export const isDraftComplete = ({ lines }: BuffetRecipeDraft) => hasQuantities(lines)

/** Whether the venue makes the ingredient itself, or else has no stock card to order it by. */
export function lineStockFlags(
  { ingredientId, noCard = false, semi = false }: RecipeDraftLine,
  { ingredients, cardIngredientIds }: Larder,
): { noCard: boolean; semi: boolean } {
  if (noCard || semi) return { semi, noCard: noCard && !semi }
  if (!ingredientId) return { semi: false, noCard: true }
  const known = ingredients.find(({ id }) => id === ingredientId)
  if (known?.isSemiFinished) return { semi: true, noCard: false }
  const isOrdered = cardIngredientIds?.includes(ingredientId) ?? true
  return { semi: false, noCard: known !== undefined && !isOrdered }
}

/** A recipe as it is sent. */
export function draftBody({ itemId, lines }: BuffetRecipeDraft, larder: Larder): BuffetRecipeInput {
  return {
    itemId,
    lines: lines.map((line) => ({
      ingredientId: line.ingredientId,
      name: line.name,
      qty: roundRecipeQty(line.quantity ?? 0),
      unit: recipeUnitOf(line.unit),
      ...lineStockFlags(line, larder),
    })),
  }
}
