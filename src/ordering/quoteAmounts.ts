import { ApiError } from '@/core/api/errors'
import { sumMoney } from '@/core/money'
import type { QuoteLine } from './records'

interface PricedLine {
  unitPrice: number
  qty: number
  /** What the box for one unit costs. */
  packaging?: number
}

/** What the lines cost before discounts and fees, while there is no quote. */
export function bagSubtotal(lines: readonly PricedLine[]): number {
  return sumMoney(lines.map(({ unitPrice, qty }) => unitPrice * qty))
}

export function bagPackaging(lines: readonly PricedLine[]): number {
  return sumMoney(lines.map(({ packaging = 0, qty }) => packaging * qty))
}

/** A line's own discount, unless its quantity has changed since it was priced. */
export function quoteLineDiscount(
  line: { qty: number },
  quoted: QuoteLine | null | undefined,
): number {
  const applies = quoted?.lineLevel && quoted.qty === line.qty && quoted.discount > 0
  return applies ? quoted.discount : 0
}

/** The total that the server asks for now, when it refused a sale at an outdated price. */
export function priceChangedTotal(error: unknown): number | null {
  if (!(error instanceof ApiError) || error.message !== 'PRICE_CHANGED') return null
  const { total } = (error.data ?? {}) as { total?: unknown }
  const number = Number(total ?? NaN)
  return Number.isFinite(number) ? number : null
}
