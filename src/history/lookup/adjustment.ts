import { sumMoney } from '@/core/money'
import type { OrderLookupRecord } from './records'

/**
 * What the guests paid more or less than their dishes and fees cost: the record names discounts and
 * the charge for service only by its total. An order that was cancelled as a whole cost nothing.
 */
export function adjustmentOf({
  lines,
  packagingFee,
  bagFee,
  deliveryFee,
  total,
}: Pick<OrderLookupRecord, 'lines' | 'packagingFee' | 'bagFee' | 'deliveryFee' | 'total'>): number {
  const ordered = lines.filter(({ status }) => status !== 'cancelled')
  if (!ordered.length || !total) return 0
  const fees = [packagingFee, bagFee, deliveryFee].map((fee) => fee ?? 0)
  return sumMoney([
    total,
    ...ordered.map(({ unitPrice, qty }) => -unitPrice * qty),
    ...fees.map((fee) => -fee),
  ])
}
