import { numberFormat } from '@/core/i18n/formatters'
import { formatMoney } from '@/core/i18n/numbers'

/*
 * What goods cost is written in złoty, whatever the venue sells in. The screens differ in how
 * they write it; an amount that nobody knows is a dash on all of them.
 */

type Amount = number | null | undefined

/** On cards, batches and suppliers, as Polish price lists have it: "1234,50 zł", "12 345,00 zł". */
export function polishMoney(amount: Amount): string {
  if (typeof amount !== 'number') return '—'
  const decimals = { minimumFractionDigits: 2, maximumFractionDigits: 2 }
  return `${numberFormat('pl-PL', decimals).format(amount)}\u00a0zł`
}

/** Elsewhere in the numbers of the page's language: "1,234.50 zł". */
export function zlotyText(amount: Amount): string {
  return typeof amount === 'number' ? formatMoney(amount) : '—'
}
