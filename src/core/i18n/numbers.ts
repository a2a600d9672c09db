import { ref } from 'vue'
import { readStored } from '../deviceStorage'
import { numberFormat } from './formatters'

const noBreakSpace = '\u00a0'

interface DecimalOptions {
  /** Decimals that are always written. */
  min?: number
  /** Decimals at most. */
  max?: number
}

interface Separators {
  decimal: string
  group: string
}

/** Most pages are Polish: to ask the browser holds up the first screen of a slow tablet. */
const separators = new Map<string, Separators>([['pl', { decimal: ',', group: noBreakSpace }]])

/** The page's language as it was last chosen: with it, amounts that are drawn already change. */
export const chosenNumberLocale = ref('')

/** The language in which numbers are written: that of the page. */
export function numberLocale(): string {
  const page =
    chosenNumberLocale.value ||
    (typeof document === 'undefined' ? '' : document.documentElement.lang)
  return (page || readStored('language') || 'pl').toLowerCase()
}

/** A number as the language writes it, grouped from four digits on; "—" when there is none. */
export function formatNumber(
  value: number | string | null | undefined,
  { min = 0, max = 3 }: DecimalOptions = {},
  locale = numberLocale(),
): string {
  if (value === null || value === undefined) return '—'
  const number = Number(value)
  if (!Number.isFinite(number)) return '—'
  const { decimal, group } = numberSeparators(locale)
  return groupDigits(plainDigits(number, Math.min(min, max), max), group, decimal)
}

/** Puts the separators into plain digits such as "-1234.5". */
export function groupDigits(digits: string, group: string, decimal: string): string {
  const [whole = '', fraction] = digits.split('.')
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, () => group)
  return fraction ? grouped + decimal + fraction : grouped
}

/** Intl rounds the digits that people see (8.575 to 8.58), where toFixed rounds the binary value. */
export function plainDigits(number: number, min: number, max: number): string {
  // Hardly anything needs to be rounded, and the first call of Intl takes as long as a thousand others.
  const [, whole, fraction = ''] = /^(-?\d+)(?:\.(\d+))?$/.exec(String(number)) ?? []
  if (whole && fraction.length <= max) {
    const decimals = fraction.padEnd(min, '0')
    return decimals ? `${whole}.${decimals}` : whole
  }
  const digits = numberFormat('en', {
    useGrouping: false,
    minimumFractionDigits: min,
    maximumFractionDigits: max,
  }).format(number)
  // "-0.00" is nothing that people write.
  return /[1-9]/.test(digits) ? digits : digits.replace('-', '')
}

export function numberSeparators(locale: string): Separators {
  let found = separators.get(locale)
  if (!found) {
    found = readSeparators(locale)
    separators.set(locale, found)
  }
  return found
}

function readSeparators(locale: string): Separators {
  try {
    const parts = new Intl.NumberFormat(locale).formatToParts(1234567.5)
    const symbol = (type: string) => parts.find((part) => part.type === type)?.value
    return { decimal: symbol('decimal') ?? ',', group: symbol('group') ?? noBreakSpace }
  } catch {
    return { decimal: ',', group: noBreakSpace }
  }
}

export function formatQuantity(
  value: number | null | undefined,
  unit?: string,
  options?: DecimalOptions,
): string {
  return withUnit(formatNumber(value, options), unit)
}

/** How much more or less there is, which says in which direction it goes: "+1,5 kg", "−0,5 kg". */
export function formatDifference(difference: number | null | undefined, unit?: string): string {
  const text = formatQuantity(difference, unit)
  return difference && difference > 0 ? `+${text}` : text.replace('-', '−')
}

export function formatPercent(
  value: number | null | undefined,
  { max = 1 }: DecimalOptions = {},
  locale = numberLocale(),
): string {
  return withUnit(formatNumber(value, { max }, locale), '%')
}

function withUnit(number: string, unit: string | undefined): string {
  return unit && number !== '—' ? number + noBreakSpace + unit : number
}

export function formatMoney(amount: number | null | undefined, symbol = 'zł'): string {
  const number = formatNumber(amount ?? 0, { min: 2, max: 2 })
  return symbol ? number + noBreakSpace + symbol : number
}

/** Without decimals where there are none: "12 zł", "12,50 zł". */
export function formatMoneyShort(amount: number | null | undefined, symbol = 'zł'): string {
  if (!Number.isInteger(amount ?? 0)) return formatMoney(amount, symbol)
  const number = formatNumber(amount ?? 0)
  return symbol ? number + noBreakSpace + symbol : number
}

export function currencySymbol(code: string | null | undefined): string {
  return !code || code.toUpperCase() === 'PLN' ? 'zł' : code
}
