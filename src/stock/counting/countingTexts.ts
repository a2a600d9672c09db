import { formatLocally } from '@/core/i18n/dates'
import { labelText, type Labels } from '@/core/i18n/labels'
import { formatDifference, formatQuantity } from '@/core/i18n/numbers'
import { baseUnitLabel, packageUnitLabel } from '../unitLabels'

/** What recipes count and the portions of a pot stand beside goods in their own units. */
export function countedUnit(labels: Labels, unit: string): string {
  if (unit === 'porcja') return labels.BUFFET_PORTIONS_SHORT
  const isBase = ['g', 'ml', 'pcs'].includes(unit)
  return isBase ? baseUnitLabel(labels, unit) : packageUnitLabel(labels, unit)
}

/** "1,5 kg"; "—" when nobody knows. */
export function countedText(labels: Labels, quantity: number | undefined, unit: string): string {
  return formatQuantity(quantity, countedUnit(labels, unit))
}

/** A change of the stock: "+1,5 kg". */
export function changeText(labels: Labels, change: number | undefined, unit: string): string {
  return formatDifference(change, countedUnit(labels, unit))
}

export function groupTitle(labels: Labels, group: { label?: string; labelKey?: string }): string {
  const key = group.labelKey ?? ''
  const text = group.label ?? labelText(labels, key)
  // A category that this version doesn't know yet.
  return text && text !== key ? text : labels.CAT_OTHER
}

/** A moment on this device's clock, written as the place asks for it. */
export function momentText(moment: string, parts: Intl.DateTimeFormatOptions): string {
  return formatLocally(new Date(moment), parts) ?? moment
}
