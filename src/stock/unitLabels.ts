import { labelText, type Labels } from '@/core/i18n/labels'
import { formatQuantity } from '@/core/i18n/numbers'
import { round3 } from '@/core/money'

/** A stock unit as people read it; the server may know units that have no text of their own. */
export function packageUnitLabel(labels: Labels, unit: string | null | undefined): string {
  if (!unit) return ''
  const plain = unit.normalize('NFD').replace(/[\u0300-\u036f]/g, '')
  const key = `PUNIT_${plain.replace(/ł/gi, 'l').toUpperCase()}`
  const text = labelText(labels, key)
  if (text && text !== key) return text
  return unit === 'pcs' ? labels.UNIT_PCS : unit
}

/** An amount of goods as people read it: "1,5 kg". */
export function stockQuantityText(labels: Labels, quantity: number, unit?: string | null): string {
  return formatQuantity(round3(quantity), packageUnitLabel(labels, unit))
}

/** The unit in which recipes count; whatever has no weight or volume is counted in pieces. */
export function baseUnitLabel(labels: Labels, unit: string | null | undefined): string {
  if (unit === 'g') return labels.UNIT_G
  return unit === 'ml' ? labels.UNIT_ML : labels.UNIT_PCS
}
