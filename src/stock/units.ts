import type { BaseUnit } from '../recipes/records'

/** What goods are bought and stored in, in the order in which lists offer it. */
export const packageUnits = ['szt', 'opak', 'kg', 'g', 'l', 'ml', 'pęczek'] as const

export type PackageUnit = (typeof packageUnits)[number]

/** The stock unit with which a new card for an ingredient begins. */
export function stockUnitFor(unit?: BaseUnit | PackageUnit): PackageUnit {
  if (unit === 'g') return 'kg'
  return unit === 'ml' ? 'l' : 'szt'
}

/** How many of a basic unit each of them holds; only units of one kind convert. */
const sizes: Partial<Record<string, [kind: 'mass' | 'volume', size: number]>> = {
  g: ['mass', 1],
  kg: ['mass', 1000],
  ml: ['volume', 1],
  l: ['volume', 1000],
}

/** How many units of one kind make one of another; null where that depends on the good. */
export function unitFactor(from: string, to: string): number | null {
  if (from === to) return 1
  const [source, target] = [sizes[from], sizes[to]]
  return source && target && source[0] === target[0] ? source[1] / target[1] : null
}

/** How much of an ingredient one stock unit holds, where the units themselves say so. */
export function autoUnitFactor(stockUnit: string, baseUnit: string): number | null {
  const factor = unitFactor(stockUnit, baseUnit)
  return factor !== null && factor >= 1 ? factor : null
}
