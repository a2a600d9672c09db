import type { BaseUnit } from '../records'

const wholeUnits = ['g', 'ml', 'pcs', 'szt', 'szt.']

/** The least of an ingredient that a recipe can hold, in the ingredient's unit. */
export function recipeQuantityMin(unit: string | null | undefined): number {
  return wholeUnits.includes(unit ?? '') ? 1 : 0.01
}

/** What one tap of plus adds to it. */
export function recipeQuantityStep(unit: string | null | undefined): number {
  return wholeUnits.includes(unit ?? '') ? 1 : 10
}

export const baseUnits: readonly BaseUnit[] = ['g', 'ml', 'pcs']
