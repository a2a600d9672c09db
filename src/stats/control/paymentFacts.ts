import { labelText, type Labels } from '@/core/i18n/labels'
import type { PaymentMixReport } from '../records'

const methodLabels: Partial<Record<string, string>> = {
  cash: 'PAY_CASH',
  card: 'PAY_CARD',
  blik: 'PAY_BLIK',
  morenta: 'PAY_MORENTA',
  prepaid: 'PAY_PREPAID',
}

export function methodText(labels: Labels, method: string): string {
  const key = methodLabels[method]
  return key ? labelText(labels, key) : method
}

/** From which cash share on a day stands out from the others of the period. */
export function strikingCashShare({ byMethod }: PaymentMixReport): number {
  return (byMethod.find(({ method }) => method === 'cash')?.pct ?? 0) + 20
}
