import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { StockProduct } from './records'
import { baseUnitLabel, packageUnitLabel } from './unitLabels'

/** What a list of stock cards needs to know of each. */
export type PickableProduct = Pick<
  StockProduct,
  'id' | 'name' | 'unit' | 'ingredientPerUnit' | 'ingredientUnit'
>

const measured = ['g', 'kg', 'ml', 'l']

/** "1 szt = 250 g": what one unit holds, where the unit itself doesn't say it. */
export function contentText(labels: Labels, product: PickableProduct): string {
  const { unit, ingredientPerUnit, ingredientUnit } = product
  const isWeighed = ingredientUnit === 'g' || ingredientUnit === 'ml'
  if (!ingredientPerUnit || !(ingredientPerUnit > 0) || !isWeighed) return ''
  if (measured.includes(unit)) return ''
  const content = formatNumber(ingredientPerUnit, { max: 3 })
  return `1 ${packageUnitLabel(labels, unit)} = ${content} ${baseUnitLabel(labels, ingredientUnit)}`
}

/** Whether the name holds every word of the search, in whatever order they were typed. */
export function hasAllWords(name: string, search: string): boolean {
  const folded = foldPolishText(name)
  const words = foldPolishText(search).split(/\s+/).filter(Boolean)
  return words.every((word) => folded.includes(word))
}
