import { formatDateTime, formatLocally } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import { currencySymbol, formatMoney, formatPercent } from '@/core/i18n/numbers'
import type {
  KsefPurchaseInvoice,
  KsefReceiptCandidate,
  KsefSalesInvoice,
  KsefStatus,
} from './records'

type Tone = 'info' | 'success' | 'error' | 'warning' | ''

export const purchaseStates: Record<
  KsefPurchaseInvoice['status'],
  { label: LabelKey; tone: Tone }
> = {
  new: { label: 'KSEF_STATUS_NEW', tone: 'info' },
  received: { label: 'KSEF_STATUS_RECEIVED', tone: 'success' },
  ignored: { label: 'KSEF_STATUS_IGNORED', tone: '' },
}

export const salesStates: Record<KsefSalesInvoice['status'], { label: LabelKey; tone: Tone }> = {
  pending: { label: 'KSEF_ST_PENDING', tone: 'info' },
  accepted: { label: 'KSEF_ST_ACCEPTED', tone: 'success' },
  rejected: { label: 'KSEF_ST_REJECTED', tone: 'error' },
  error: { label: 'KSEF_ST_ERROR', tone: 'warning' },
}

/** An amount in the invoice's own currency. */
export function invoiceMoney(amount: number | null, currency?: string | null): string {
  return amount === null ? '—' : formatMoney(amount, currencySymbol(currency))
}

/** "8 %", and a word for an exemption as it stands. */
export function vatRateText(rate: number | string | null | undefined): string {
  const text = String(rate ?? '')
  return /^\d+([.,]\d+)?$/.test(text) ? formatPercent(Number(text.replace(',', '.'))) : text
}

/** Whoever sold or bought, with the tax number where there is one. */
export function partyText(name: string, nip?: string | null): string {
  return [name, nip].filter(Boolean).join(' · ')
}

/** Why an invoice stands where it does: in our words where we know the code, else in the state's. */
export function ksefStatusText(labels: Labels, description: string): string {
  const isSilent = /^KSEF_HTTP_\d+$/.test(description)
  return isSilent ? labels.KSEF_UNREACHABLE : labelText(labels, description)
}

/** The number has slashes, which no file name may have. */
export function invoiceFileName({ invoiceNumber }: KsefSalesInvoice, prefix = ''): string {
  return `${prefix}${invoiceNumber.replaceAll('/', '_')}.xml`
}

export function receiptText({ createdAt, buyerNip }: KsefReceiptCandidate): string {
  return `${formatDateTime(createdAt)} · NIP ${buyerNip}`
}

export function accessText(labels: Labels, { access, nip }: KsefStatus): string {
  if (!access) return ''
  const { source, tokenTail, verifiedAt, otherNip } = access
  if (source === 'platform') return labels.KSEF_ACCESS_PLATFORM
  if (source === 'venue') {
    const day = verifiedAt && formatLocally(new Date(verifiedAt), { dateStyle: 'short' })
    return fillPlaceholders(labels.KSEF_ACCESS_OK, { s: tokenTail ?? '', d: day ?? '' })
  }
  if (!otherNip) return labels.KSEF_ACCESS_NONE
  return fillPlaceholders(labels.KSEF_ACCESS_OTHER_NIP, { s: otherNip, n: nip ?? '' })
}
