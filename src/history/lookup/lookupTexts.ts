/*
 * Writes the short texts of the order lookup: receipts, payments, who took an order, days and
 * times. Codes are looked up in small tables of label keys, and each function has its own answer
 * to a code it doesn't know: a dash, the code itself, or the label for paying on collection. Days
 * and times share `write`, which gives an empty text for a moment it can't read.
 */
import {
  mdiCashRegister,
  mdiGlassCocktail,
  mdiMoped,
  mdiStorefrontOutline,
  mdiTableChair,
} from '@mdi/js'
import { dateFormat } from '@/core/i18n/formatters'
import { fillText } from '@/core/i18n/fillText'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { numberLocale } from '@/core/i18n/numbers'
import type { LookupPayment, OrderKind, ReceiptNumbers } from './records'

export const orderKinds: Record<OrderKind, { icon: string; label: LabelKey }> = {
  table: { icon: mdiTableChair, label: 'ORDER_KIND_TABLE' },
  bar: { icon: mdiGlassCocktail, label: 'ORDER_KIND_BAR' },
  delivery: { icon: mdiMoped, label: 'ORDER_KIND_DELIVERY' },
  pickup: { icon: mdiStorefrontOutline, label: 'ORDER_KIND_PICKUP' },
  counter: { icon: mdiCashRegister, label: 'ORDER_KIND_COUNTER' },
}

const methods: Partial<Record<string, LabelKey>> = {
  cash: 'ORDER_PAY_CASH',
  card: 'ORDER_PAY_CARD',
  morenta: 'PAY_MORENTA',
  prepaid: 'PAY_PREPAID',
}

/**
 * "blik" is written the same in any language and needs no label. A missing or unknown method
 * becomes a dash.
 */
export function methodName(labels: Labels, method: string | null | undefined): string {
  if (method === 'blik') return 'BLIK'
  const label = method && methods[method]
  return label ? labels[label] : '—'
}

/** "Paragon 1046 · wydruk 55" */
export function receiptText(labels: Labels, receipt: ReceiptNumbers): string {
  const { receiptNo, printNo, number } = receipt
  // A label that equals its key has no text to fill in, so the number is shown alone rather than
  // beside the key.
  const named = (key: LabelKey, value: string) =>
    labels[key] === key ? value : fillText(labels[key], { '%n': value })
  const texts = [named('ORDER_LOOKUP_RECEIPT', String(receiptNo ?? number ?? ''))]
  // Unlike the first number, the print is mentioned only if there is one.
  if (printNo) texts.push(named('ORDER_LOOKUP_PRINT', String(printNo)))
  return texts.join(' · ')
}

const charges: Partial<Record<string, LabelKey>> = {
  refunded: 'ORDER_LOOKUP_PAY_REFUNDED',
  failed: 'ORDER_LOOKUP_PAY_FAILED',
}
/**
 * Three kinds share one label: for the reader they all mean that the order was paid ahead.
 */
const kinds: Partial<Record<string, LabelKey>> = {
  external: 'ORDER_LOOKUP_PAY_EXTERNAL',
  prepaid: 'ORDER_LOOKUP_PAID_AHEAD',
  blik: 'ORDER_LOOKUP_PAID_AHEAD',
  wallet: 'ORDER_LOOKUP_PAID_AHEAD',
}

export function paymentText(labels: Labels, payment: LookupPayment): string {
  const { charge, kind, method, paidAt } = payment
  // What became of the charge goes before the kind of payment: a failed external payment reads as
  // failed. If neither is known, the payment counts as one on collection.
  const label = charges[charge ?? ''] ?? kinds[kind ?? '']
  const texts = [labels[label ?? 'ORDER_LOOKUP_PAY_ON_COLLECT']]
  // The method is named only for a payment on collection that has been made: `{ method: 'cash' }`
  // without `paidAt` gives the label alone.
  if (!label && paidAt && method) texts.push(methodName(labels, method))
  if (paidAt) texts.push(lookupTime(paidAt))
  return texts.join(' · ')
}

export function takenByText(labels: Labels, takenBy: string | null | undefined): string {
  // An empty name gets the dash too.
  return takenBy === 'morenta' ? labels.ORDER_LOOKUP_BY_GUEST : takenBy || '—'
}

const receiptStates: Partial<Record<string, LabelKey>> = {
  error: 'RECEIPT_ERROR',
  plu: 'RECEIPT_OWN_TILL',
  emerg: 'RECEIPT_EMERGENCY',
}

/** What became of a receipt that didn't simply come out of the printer. */
export function receiptState(labels: Labels, status: string): string {
  const label = receiptStates[status]
  // A state without a label is shown as the code it came with.
  return label ? labels[label] : status
}

/** "14:05" on this device's clock. */
export function lookupTime(moment: string): string {
  // `h23` keeps to 24 hours whatever the locale, and writes midnight as 00.
  return write(moment, { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' })
}

export function lookupDay(moment: string): string {
  return write(moment, { dateStyle: 'short' })
}

function write(moment: string, options: Intl.DateTimeFormatOptions): string {
  const date = new Date(moment)
  // `format` throws on an invalid date, hence the check before it.
  return Number.isNaN(date.getTime()) ? '' : dateFormat(numberLocale(), options).format(date)
}
