import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { venueDay } from '@/core/time/venueTime'
import { zlotyText } from '../moneyTexts'
import { rrAmounts } from './lineVat'
import type { PurchaseDocument, PurchaseDocumentLine } from './records'

/** When, where and from whom. */
export function purchaseText({ purchasedAt, place, sellerName }: PurchaseDocument): string {
  return joined(formatDay(purchasedAt), place, sellerName)
}

/** When it was taken back, on the venue's calendar, and by whom. */
export function withdrawnText(
  labels: Labels,
  { withdrawnAt, withdrawnByName }: PurchaseDocument,
  timeZone: string,
): string {
  const moment = new Date(withdrawnAt ?? '')
  const date = Number.isNaN(moment.getTime()) ? '' : formatDay(venueDay(moment, timeZone))
  const who = withdrawnByName?.trim()
  return who
    ? fillText(labels.INTAKE_WITHDRAWN_STAMP, { '{date}': date, '{who}': who })
    : fillText(labels.INTAKE_WITHDRAWN_STAMP_NOWHO, { '{date}': date })
}

/** What a farmer gets, and the refund in it. */
export function dueText(labels: Labels, { due, refund }: ReturnType<typeof rrAmounts>): string {
  return fillText(labels.RR_DUE_TO_FARMER, {
    '{due}': zlotyText(due),
    '{refund}': zlotyText(refund),
  })
}

/** Whether the sums of its VAT can be told; proofs of purchase have none. */
export function hasVatSplit({ kind, netTotal }: PurchaseDocument): boolean {
  return kind !== 'internal' && typeof netTotal === 'number'
}

const isSame = (a: number, b: number) => Math.abs(a - b) < 0.005

/** Whether a document's total is net or gross, where that makes a difference. */
function priceBasisWord(labels: Labels, document: PurchaseDocument): string {
  const { kind, total, netTotal, grossTotal } = document
  if (kind === 'internal' || typeof netTotal !== 'number' || typeof grossTotal !== 'number') {
    return ''
  }
  if (isSame(netTotal, grossTotal)) return ''
  if (isSame(total, grossTotal)) return labels.PRICE_GROSS
  return isSame(total, netTotal) ? labels.PRICE_NET : ''
}

/** "123,00 zł brutto" */
export function totalText(labels: Labels, document: PurchaseDocument): string {
  return `${zlotyText(document.total)} ${priceBasisWord(labels, document)}`.trim()
}

type VatSums = Pick<PurchaseDocument, 'netTotal' | 'vatTotal' | 'grossTotal'>

/** "Netto 10,00 zł · VAT 2,30 zł · Brutto 12,30 zł" */
export function vatSumsText(labels: Labels, { netTotal, vatTotal, grossTotal }: VatSums): string {
  return joined(
    `${labels.SUM_NET} ${zlotyText(netTotal)}`,
    `${labels.SUM_VAT} ${zlotyText(vatTotal)}`,
    `${labels.SUM_GROSS} ${zlotyText(grossTotal)}`,
  )
}

type Rated = Pick<PurchaseDocumentLine, 'vatCode' | 'vatRate'>

const bareCodes = ['zw', 'np', 'oo']

const rateText = (rate: number | null) => (rate === null ? '' : `${formatNumber(rate)}%`)

/** A line's VAT rate as people read it. */
export function vatLabel(labels: Labels, { vatCode, vatRate }: Rated): string {
  if (vatCode === 'none') return labels.VAT_NONE
  if (vatCode === 'rr7') return labels.VAT_RR
  if (vatCode && bareCodes.includes(vatCode)) return vatCode
  return rateText(vatRate) || '—'
}

/** "netto 10,00 zł · VAT 23% · brutto 12,30 zł", and whether somebody had to guess the rate. */
export function lineVatCaption(labels: Labels, line: PurchaseDocumentLine): string {
  const assumed = line.vatAssumed && labels.VAT_ASSUMED
  if (line.vatCode === 'none') return joined(labels.VAT_NONE, assumed)
  return joined(
    fillText(labels.PRICE_NET_VAT, {
      '%n': zlotyText(line.lineNet),
      '%v': vatLabel(labels, line),
    }),
    `${labels.PRICE_GROSS} ${zlotyText(line.lineGross)}`,
    assumed,
  )
}

/** The same for an accountant's program: empty where there is no VAT. */
export function vatCsvText({ vatCode, vatRate }: Rated): string {
  if (!vatCode || vatCode === 'none') return ''
  if (vatCode === 'rr7') return '7%'
  return bareCodes.includes(vatCode) ? vatCode : rateText(vatRate)
}
