import type { BaseUnit, RecipeLineInput } from '../records'

/** Whose recipe it is: a dish's, or one batch of something that the venue makes itself. */
export interface RecipeOwner {
  type: 'dish' | 'semi'
  id: string
  name: string
}

/** A recipe as it is edited. */
export interface RecipeForm {
  lines: RecipeLineInput[]
  recipeYield: number | null
}

/** What the listed quantities make: portions of a dish, at least one, or so much of a product. */
export function recipeMakes(type: RecipeOwner['type'], recipeYield: number | null): number {
  const least = type === 'dish' ? 1 : 0
  return recipeYield !== null && recipeYield > least ? recipeYield : 1
}

/** By how much the quantities grow for what is made today; null when nothing changes. */
export function scaleFactor(target: number, makes: number): number | null {
  const isOther = Number.isFinite(target) && target > 0 && Math.abs(target - makes) > 0.001
  return isOther ? target / makes : null
}

/** What goes into one batch, by the units that can be summed up. */
export function sumByUnit(
  lines: readonly { unit: BaseUnit | null; quantity: number }[],
): { unit: BaseUnit; sum: number }[] {
  return (['g', 'ml', 'pcs'] as const).flatMap((unit) => {
    const own = lines.filter((line) => line.unit === unit)
    const sum = own.reduce((all, { quantity }) => all + quantity, 0)
    return own.length ? [{ unit, sum }] : []
  })
}
