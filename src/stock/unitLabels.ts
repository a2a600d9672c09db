import { labelText, type Labels } from '@/core/i18n/labels'

/** A stock unit as people read it; the server may know units that have no text of their own. */
export function packageUnitLabel(labels: Labels, unit: string | null | undefined): string {
  if (!unit) return ''
  const plain = unit.normalize('NFD').replace(/[\u0300-\u036f]/g, '')
  const key = `PUNIT_${plain.replace(/ł/gi, 'l').toUpperCase()}`
  const text = labelText(labels, key)
  return text && text !== key ? text : unit
}

/** The unit in which recipes count; whatever has no weight or volume is counted in pieces. */
export function baseUnitLabel(labels: Labels, unit: string | null | undefined): string {
  if (unit === 'g') return labels.UNIT_G
  return unit === 'ml' ? labels.UNIT_ML : labels.UNIT_PCS
}
