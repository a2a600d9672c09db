import { groupBy } from '@/core/groupBy'
import { eventBuyText, localizeDates } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber, formatQuantity } from '@/core/i18n/numbers'
import type { OrderedEntry, ShoppingEntry } from './records'
import { baseUnitLabel, packageUnitLabel } from '../unitLabels'

type Amounts = Pick<ShoppingEntry, 'buyAmount' | 'buyUnit' | 'rawAmount' | 'rawUnit'>

/** How much to buy: "2,5 kg"; "~400 g" where only the recipes' need is known. */
export function amountText(labels: Labels, entry: Amounts | OrderedEntry): string {
  const { buyAmount, buyUnit, rawAmount, rawUnit } = entry
  if (typeof buyAmount === 'number' && buyUnit) {
    return formatQuantity(buyAmount, packageUnitLabel(labels, buyUnit))
  }
  if (typeof rawAmount !== 'number') return ''
  return `~${formatQuantity(rawAmount, rawUnit && baseUnitLabel(labels, rawUnit))}`
}

/** "3 × worek 5 kg" */
export function packText({ packs, packLabel }: Pick<ShoppingEntry, 'packs' | 'packLabel'>): string {
  return packs && packLabel ? `${packs} × ${packLabel}` : ''
}

/** What came of an order that was delivered in part, and what is left to buy. */
export function partialText(labels: Labels, entry: ShoppingEntry): string {
  const { status, receivedAmount = 0, partialFrom = 0, buyAmount, buyUnit } = entry
  if (status !== 'todo' || !(receivedAmount > 0)) return ''
  const left = buyAmount ?? 0
  const of = partialFrom > 0 ? partialFrom : receivedAmount + left
  const unit = packageUnitLabel(labels, buyUnit)
  return fillText(labels.SHOPPING_PARTIAL.replaceAll('{unit}', unit), {
    '{got}': formatNumber(receivedAmount),
    '{of}': formatNumber(of),
    '{left}': formatNumber(left),
  })
}

export function noteText({ note, eventName }: ShoppingEntry): string {
  return note && note !== eventName ? localizeDates(note) : ''
}

export function buyWindowText(labels: Labels, { buyFrom, buyBy }: ShoppingEntry): string {
  return eventBuyText(labels, buyFrom, buyBy)
}

/** By category, in the order in which the list names them. */
export function byCategory(entries: readonly ShoppingEntry[]) {
  return [...groupBy(entries, ({ categorySlug }) => categorySlug ?? '')].map(([slug, rows]) => ({
    slug,
    rows,
  }))
}
