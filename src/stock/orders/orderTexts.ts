import { errorText } from '@/core/api/errorText'
import { ApiError } from '@/core/api/errors'
import { readStored } from '@/core/deviceStorage'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import { dateFormat } from '@/core/i18n/formatters'
import type { Labels } from '@/core/i18n/labels'
import { formatDifference, formatQuantity } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { round3, roundMoney } from '@/core/money'
import { packageUnitLabel } from '../unitLabels'
import { newProductLink } from '../newProductLink'
import type { OrderGenerationResult, PurchaseOrder, PurchaseOrderLine } from './records'

/** The language in which orders write their dates and numbers. */
export function deviceLanguage(): string {
  return readStored('language')?.toLowerCase() || 'pl'
}

/** Binary crumbs must not cost the venue a pack: 8.4 kg are 7 packs of 1.2 kg. */
const crumb = 1e-9

/** "3 × worek 5 kg"; empty for what is bought singly. */
export function packsText(
  { packSize, packLabel }: Pick<PurchaseOrderLine, 'packSize' | 'packLabel'>,
  quantity: number,
): string {
  if (!(packSize > 1) || !packLabel) return ''
  return `${Math.max(1, Math.ceil(quantity / packSize - crumb))} × ${packLabel}`
}

const weighed = ['kg', 'l', 'g', 'ml']

/** Nobody has said in which packs it is sold. */
export function needsPackSize({ packSize, unit }: PurchaseOrderLine): boolean {
  return !(packSize > 1) && weighed.includes(unit)
}

export function productNameDiffers({ name, productName }: PurchaseOrderLine): boolean {
  const plain = (text: string) => text.trim().toLowerCase()
  return !!productName && plain(productName) !== plain(name)
}

/** Priced before net and gross were kept apart. */
export function isLegacyLinePrice({ unitPrice, priceBasis }: PurchaseOrderLine): boolean {
  return typeof unitPrice === 'number' && !priceBasis
}

/** How much more came than was ordered; 0 while nothing came. */
export function receivedDifference({ receivedAmount, orderAmount }: PurchaseOrderLine): number {
  if (receivedAmount === null || receivedAmount === undefined) return 0
  return round3(receivedAmount - orderAmount)
}

/** "+1 kg", "−0,5 kg" */
export function signedQuantity(labels: Labels, difference: number, unit: string): string {
  return formatDifference(difference, packageUnitLabel(labels, unit))
}

/** What a line is worth: as ordered, and once the goods are there, as they came. */
export function orderLineValue(
  { status }: Pick<PurchaseOrder, 'status'>,
  line: PurchaseOrderLine,
): number {
  const { receivedAmount, receivedLineTotal, unitPrice, lineTotal } = line
  if (status !== 'received' || typeof receivedAmount !== 'number') return lineTotal
  return receivedLineTotal ?? roundMoney(receivedAmount * (unitPrice ?? 0))
}

/** What stands under a line's name: its card, what one unit holds, and what of it others get. */
export function lineDetails(labels: Labels, line: PurchaseOrderLine): string[] {
  const { productName, unit, contentPerUnit, contentUnit, splits } = line
  const unitText = packageUnitLabel(labels, unit)
  const content =
    contentPerUnit &&
    `1 ${unitText} = ${formatQuantity(contentPerUnit, packageUnitLabel(labels, contentUnit))}`
  const others = splits.map(
    (split) => `${split.venueName} ${formatQuantity(split.amount, unitText)}`,
  )
  return [
    joined(productNameDiffers(line) && productName, content),
    others.length ? fillText(labels.GO_SPLIT_LINE, { '%s': others.join(', ') }) : '',
  ].filter(Boolean)
}

/** Where the stock card is made that a line lacks. */
export function newCardLink({ refType, refId, name, unit }: PurchaseOrderLine): string {
  return newProductLink({ ingredientId: refType === 'ingredient' ? refId : null, name, unit })
}

export function orderTitle(
  labels: Labels,
  { supplierSelf, supplierName }: Pick<PurchaseOrder, 'supplierSelf' | 'supplierName'>,
): string {
  if (supplierSelf) return labels.SUPPLIER_SELF_PURCHASE
  return supplierName || labels.ORDER_NO_SUPPLIER
}

function written(day: Date, options: Intl.DateTimeFormatOptions): string {
  return dateFormat(deviceLanguage(), options).format(day)
}

/** "pon., śr." for "1,3": weekdays from 0, Sunday. */
export function deliveryDayNames(days: string | null | undefined): string {
  const numbers = (days ?? '').split(',').filter((day) => day.trim())
  // The 7th of January 2024 was a Sunday.
  return numbers
    .map((day) => written(new Date(2024, 0, 7 + Number(day), 12), { weekday: 'short' }))
    .join(', ')
}

/** "pon., 4.01" for "2027-01-04" */
export function deliveryDayText(day: string): string {
  const options = { weekday: 'short', day: 'numeric', month: 'numeric' } as const
  return written(new Date(`${day.slice(0, 10)}T12:00:00`), options)
}

/** What the order comes to; with the ordered sum beside it where less or more was delivered. */
export function orderTotal(
  labels: Labels,
  { status, receivedTotal, totalValue }: PurchaseOrder,
): { label: string; value: number; ordered?: number } {
  if (status !== 'received' || typeof receivedTotal !== 'number') {
    return { label: labels.PO_TOTAL, value: totalValue }
  }
  const differs = Math.abs(receivedTotal - totalValue) > 0.004
  return {
    label: labels.PO_TOTAL_RECEIVED,
    value: receivedTotal,
    ...(differs && { ordered: totalValue }),
  }
}

/** What became of the shopping list; nothing where the server doesn't count it. */
export function generationNotice(
  labels: Labels,
  { created, kept = 0, skippedNoCard = 0 }: OrderGenerationResult,
  replacesDrafts: boolean,
): { text: string; isWarning: boolean } | null {
  if (typeof created !== 'number') return null
  const text = joined(
    created > 0 ? formatPlural(labels.PO_GEN_DONE_CNT, { n: created }) : labels.PO_GEN_NOTHING_NEW,
    !replacesDrafts && kept > 0 && formatPlural(labels.PO_GEN_KEPT_CNT, { n: kept }),
    skippedNoCard > 0 && formatPlural(labels.PO_GEN_NO_CARD_CNT, { n: skippedNoCard }),
  )
  return { text, isWarning: skippedNoCard > 0 }
}

/** Why something about an order was refused, with the goods that stand in its way. */
export function orderFailureText(labels: Labels, error: unknown): string {
  const { items } = ((error instanceof ApiError && error.data) || {}) as {
    items?: { name?: string }[]
  }
  const names = Array.isArray(items) ? items.flatMap(({ name }) => name || []) : []
  return `${errorText(labels, error)}${names.length ? ` (${names.join(', ')})` : ''}`
}
