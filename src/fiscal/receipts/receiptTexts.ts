import { dateFormat } from '@/core/i18n/formatters'
import { joined } from '@/core/i18n/joined'
import { labelText, type Labels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import type { FiscalReceipt } from '../records'

/** What stands on fiscal papers is in złoty, whatever else the venue's prices are in. */
export const zloty = (amount: number) => formatMoney(amount, 'zł')
export const groszeText = (grosze: number) => zloty(grosze / 100)

const paperTime = { day: '2-digit', month: '2-digit', hour: '2-digit', minute: '2-digit' } as const

/** When it was issued, as receipts write it: "19.12, 14:05". */
export function receiptTime(moment: string): string {
  const date = new Date(moment)
  return Number.isNaN(date.getTime()) ? moment : dateFormat('pl-PL', paperTime).format(date)
}

/** The printer's own clock, digit by digit: "19.12 14:05". Empty for what is no time. */
export function printerTime(at: string): string {
  const [, month, day, time] = /^\d{4}-(\d{2})-(\d{2})[ T](\d{2}:\d{2})/.exec(at) ?? []
  return time ? `${day}.${month} ${time}` : ''
}

type Origin = Pick<FiscalReceipt, 'source' | 'channel' | 'tableLabel' | 'objectType'>

export function sourceText(receipt: Origin, labels: Labels): string {
  const { source, channel, tableLabel, objectType } = receipt
  if (source === 'table') {
    return tableLabel || (objectType === 'bar' ? labels.RECEIPT_SRC_BAR : labels.RECEIPT_SRC_TABLE)
  }
  if (source === 'counter') return labels.RECEIPT_SRC_COUNTER
  if (source !== 'takeout') return source
  if (channel === 'delivery') return labels.RECEIPT_SRC_DELIVERY
  return channel === 'pickup' ? labels.RECEIPT_SRC_PICKUP : labels.RECEIPT_SRC_TAKEOUT
}

/** One of several bills of a table. */
export function billText({ billNo, splitCount = 0 }: FiscalReceipt, labels: Labels): string {
  return billNo && splitCount >= 2 ? `${labels.RECEIPT_BILL} ${billNo}/${splitCount}` : ''
}

const payments = { card: 'PAY_CARD', cash: 'PAY_CASH', mixed: 'PAY_MIXED' } as const

export function paymentText({ paidMethod }: Pick<FiscalReceipt, 'paidMethod'>, labels: Labels) {
  return labels[paidMethod in payments ? payments[paidMethod] : 'PAY_CASH']
}

const marks = {
  error: 'RECEIPT_ERROR',
  plu: 'RECEIPT_OWN_TILL',
  emerg: 'RECEIPT_EMERGENCY',
} as const

/** What is unusual about how it was printed. */
export function statusText({ status }: Pick<FiscalReceipt, 'status'>, labels: Labels): string {
  return status in marks ? labels[marks[status as keyof typeof marks]] : ''
}

type Failed = Pick<FiscalReceipt, 'status' | 'errorKey' | 'errorMessage'>

/** Why it didn't print, and what to do about it. */
export function failureText({ status, errorKey, errorMessage }: Failed, labels: Labels): string {
  if (status !== 'error') return ''
  return errorKey ? labelText(labels, errorKey) : errorMessage || labels.RECEIPT_ERROR
}

/** The time of issue, and the number that the printer gave it. */
export function issueText(
  { createdAt, receiptNo }: Pick<FiscalReceipt, 'createdAt' | 'receiptNo'>,
  labels: Labels,
  issuedByName?: string,
): string {
  return joined(
    receiptTime(createdAt),
    issuedByName && `${labels.FISCAL_CASHIER}: ${issuedByName}`,
    receiptNo && `${labels.FISCAL_PRINTER_NO} ${receiptNo}`,
  )
}

/** A company's tax number as people read it out: "123-456-78-90". */
export function nipText(nip: string): string {
  return nip.replace(/^(\d{3})(\d{3})(\d{2})(\d{2})$/, '$1-$2-$3-$4')
}
