import type { BaseUnit } from '../recipes/records'

/** What goods are bought and stored in, in the order in which lists offer it. */
export const packageUnits = ['szt', 'opak', 'kg', 'g', 'l', 'ml', 'pęczek'] as const

export type PackageUnit = (typeof packageUnits)[number]

/** The stock unit with which a new card for an ingredient begins. */
export function stockUnitFor(unit?: BaseUnit | PackageUnit): PackageUnit {
  if (unit === 'g') return 'kg'
  return unit === 'ml' ? 'l' : 'szt'
}

/** How much of an ingredient one stock unit holds, where the units themselves say so. */
export function autoUnitFactor(stockUnit: string, baseUnit: string): 1 | 1000 | null {
  if (stockUnit === baseUnit) return 1
  const thousandfold =
    (stockUnit === 'kg' && baseUnit === 'g') || (stockUnit === 'l' && baseUnit === 'ml')
  return thousandfold ? 1000 : null
}
