import { round3, roundMoney } from '@/core/money'
import type { StockProduct } from '../../../records'
import { packageUnits, unitFactor, type PackageUnit } from '../../../units'
import type { IntakeLine } from './intakeLine'

const bases: Partial<Record<string, { kind: 'weight' | 'volume'; size: number }>> = {
  g: { kind: 'weight', size: 1 },
  kg: { kind: 'weight', size: 1000 },
  ml: { kind: 'volume', size: 1 },
  l: { kind: 'volume', size: 1000 },
}

/**
 * The stock unit that a document's word means. In doubt it is a piece, so that somebody says how
 * much it holds: a sack of 25 kg is no kilogram, and 500 millilitres are no 500 litres.
 */
export function normalizeIntakeUnit(unit: string | null | undefined): PackageUnit {
  const text = (unit ?? '').trim().toLowerCase()
  if (text === 'pęczek') return 'szt'
  const known = packageUnits.find((one) => one === text)
  if (known) return known
  if (text.includes('mililitr')) return 'ml'
  if (/\d/.test(text)) return 'szt'
  if (/(?<!\p{L})(kg|kilo)/u.test(text)) return 'kg'
  return /(?<!\p{L})litr/u.test(text) ? 'l' : 'szt'
}

/** How a line's quantity becomes that of its card. */
interface Conversion {
  /** The line's unit, as stock knows it. */
  unit: PackageUnit
  /** Somebody has to say how many units of the card are in one of the line. */
  isAsked: boolean
  factor: number | null
  /** Null until the factor is known. */
  stockQty: number | null
}

/** Null while line and card speak of the same unit, or either has none. */
export function conversionOf(line: IntakeLine, card: StockProduct | undefined): Conversion | null {
  if (!card?.unit || !line.unit || line.unit === card.unit) return null
  const unit = normalizeIntakeUnit(line.unit)
  if (unit === card.unit) return null
  const known = unitFactor(unit, card.unit)
  const factor = known ?? (line.factorUnit === card.unit ? line.factor : null)
  const stockQty = factor && factor > 0 ? round3((line.qty ?? 0) * factor) : null
  return { unit, isAsked: known === null, factor, stockQty }
}

/** The first weight or volume in a name: "Masło 200 g" is a pack of 200 g. */
function packSizeFromName(name: string) {
  const found = /(\d+(?:[.,]\d+)?)\s*(kg|g|ml|l)(?!\p{L})/iu.exec(name)
  const base = found && bases[found[2]?.toLowerCase() ?? '']
  const number = Number(found?.[1]?.replace(',', '.'))
  return base && number > 0 ? { kind: base.kind, amount: number * base.size } : null
}

/** How many units of the card one of the line probably holds. */
function suggestUnitFactor(unit: PackageUnit, name: string, card: StockProduct): number | null {
  const [from, to] = [bases[unit], bases[card.unit]]
  if (from && !to) {
    const { ingredientPerUnit, ingredientUnit } = card
    const isAlike = ingredientUnit === (from.kind === 'weight' ? 'g' : 'ml')
    return isAlike && ingredientPerUnit ? round3(from.size / ingredientPerUnit) || null : null
  }
  const pack = !from && to ? packSizeFromName(name) : null
  return pack && pack.kind === to?.kind ? round3(pack.amount / to.size) || null : null
}

/**
 * Lets a suggested factor follow the line and its card. One that somebody typed stays, for as long as
 * the card keeps the unit for which it was typed.
 */
export function withSuggestedFactor(line: IntakeLine, card: StockProduct | undefined): IntakeLine {
  const conversion = conversionOf(line, card)
  if (!card || !conversion?.isAsked) return line
  const suggested = suggestUnitFactor(conversion.unit, line.name, card)
  const isTyped = (conversion.factor ?? 0) > 0 && conversion.factor !== line.suggestedFactor
  const factor = isTyped ? conversion.factor : suggested
  const isSame =
    factor === line.factor && suggested === line.suggestedFactor && line.factorUnit === card.unit
  return isSame ? line : { ...line, factor, suggestedFactor: suggested, factorUnit: card.unit }
}

/** What one tap on plus or minus changes. */
export function factorStep(unit: string, factor: number | null): number {
  const isPart = !!factor && factor > 0 && factor < 1
  if (unit === 'kg' || unit === 'l') return isPart ? 0.01 : 0.1
  if (unit === 'g' || unit === 'ml') return (factor ?? 0) >= 100 ? 50 : 10
  return isPart ? 0.1 : 1
}

/** How much of its ingredient a piece or pack of the card holds, where that was weighed. */
export function contentOf({ unit, ingredientPerUnit: amount, ingredientUnit }: StockProduct) {
  const isWeighed = ingredientUnit === 'g' || ingredientUnit === 'ml'
  return !bases[unit] && amount && amount > 0 && isWeighed ? { amount, unit: ingredientUnit } : null
}

/** Only an empty card can change its unit, and only for those who keep the stock. */
export function mayAdopt(
  { quantity }: StockProduct,
  { isAsked }: Conversion,
  person: { venueRole: string | null; hasRole(role: 'supply'): boolean },
): boolean {
  const keepsStock = ['owner', 'manager'].includes(person.venueRole ?? '')
  return isAsked && quantity === 0 && (keepsStock || person.hasRole('supply'))
}

/** The card as it would be kept in the line's unit and under its name. */
export function adoptedCard(line: IntakeLine, card: StockProduct, { unit, factor }: Conversion) {
  const { ingredientId, ingredientPerUnit } = card
  const content = ingredientId && ingredientPerUnit ? ingredientPerUnit * (factor ?? 0) : 0
  return {
    name: line.name.trim(),
    unit,
    ...(content && { ingredientPerUnit: roundMoney(content) }),
  }
}
