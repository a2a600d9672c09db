import { roundMoney } from '../money'
import { formatQuantity } from './numbers'

/** Texts of the units, for screens that show them in the reader's language. */
export interface UnitLabels {
  g?: string
  ml?: string
  szt?: string
  kg?: string
  l?: string
  porcja?: string
}

interface UnitAmount {
  value: number | null
  unit: string
  /** What the value is multiplied with to get back to the stored unit. */
  factor: number
}

/** A kilo has its two decimals as a price has. */
export const roundTo2 = roundMoney

export function unitLabel(unit: string | null | undefined, labels: UnitLabels = {}): string {
  switch (unit) {
    case 'g':
    case 'ml':
    case 'kg':
    case 'l':
      return labels[unit] || unit
    case 'szt':
    case 'pcs':
      return labels.szt || 'szt'
    case 'porcja':
      return labels.porcja || 'porc.'
    default:
      return unit ?? ''
  }
}

/** An amount kept in g, ml or pieces as people say it: "1,5 kg", "999 g", "2 szt". */
export function formatUnitAmount(
  amount: number | null | undefined,
  unit: string | null | undefined,
  labels?: UnitLabels,
): string {
  const shown = splitUnitAmount(amount, unit, labels)
  return formatQuantity(shown.value, shown.unit, { max: 2 })
}

/** The same amount as a number to edit, with the unit it is shown in. */
export function splitUnitAmount(
  amount: number | null | undefined,
  unit: string | null | undefined,
  labels?: UnitLabels,
): UnitAmount {
  const largeUnit = unit === 'g' ? 'kg' : unit === 'ml' ? 'l' : null
  const large = largeUnit !== null && Math.abs(amount ?? 0) >= 1000
  const factor = large ? 1000 : 1
  return {
    value: amount === null || amount === undefined ? null : roundTo2(amount / factor),
    unit: unitLabel(large ? largeUnit : unit, labels),
    factor,
  }
}
