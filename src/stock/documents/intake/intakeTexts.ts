import type { LabelKey } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { zlotyText } from '../../moneyTexts'
import { readVatRate } from '../lineVat'
import type { PriceBasis } from '../records'
import type { IntakeForm } from './useIntakeForm'
import type { IntakeLine } from './lines/intakeLine'

/** What amounts of the form are in: invoices from abroad keep their currency until they are booked. */
export function currencyOf({ head }: IntakeForm): string {
  const currency = head.value?.currency
  return currency && currency !== 'PLN' ? currency : 'zł'
}

export function invoiceMoneyText(amount: number | null | undefined, currency: string): string {
  if (currency === 'zł' || typeof amount !== 'number') return zlotyText(amount)
  return `${formatNumber(amount, { min: 2, max: 2 })} ${currency}`
}

export function priceLabel(basis: PriceBasis | null): LabelKey {
  if (!basis) return 'MARKET_UNIT_PRICE'
  return basis === 'net' ? 'INTAKE_UNIT_PRICE_NET' : 'INTAKE_UNIT_PRICE_GROSS'
}

/** The rate of an invoice's line, which nobody may change: "23%", "zw". */
export function vatReadOnlyText({ vatRate }: Pick<IntakeLine, 'vatRate'>): string {
  const rate = readVatRate(vatRate)
  if (rate === null) return '—'
  const [word = ''] = String(vatRate).trim().toLowerCase().split(' ')
  return /^(zw|np|oo)/.test(word) ? word : `${formatNumber(rate)}%`
}
