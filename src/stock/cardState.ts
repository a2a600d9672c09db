/*
 * Judges a stock card from its stored values: its price, its level, its best-before date and the
 * name of its category. Where time matters the caller passes the moment in, so the same input
 * gives the same answer.
 */
import { labelText, type Labels } from '@/core/i18n/labels'
import type { StockProduct } from './records'

type Prices = Pick<StockProduct, 'lastGrossPrice' | 'unitPrice'>
type Level = Pick<StockProduct, 'quantity' | 'minQuantity'>
type Expiry = Pick<StockProduct, 'expiryDate'>

const week = 7 * 24 * 60 * 60_000

export function cardShownPrice({ lastGrossPrice, unitPrice }: Prices): number | null {
  return lastGrossPrice ?? unitPrice ?? null
}

/** Priced before net and gross were kept apart. */
export function isLegacyPrice({ lastGrossPrice, unitPrice }: Prices): boolean {
  return typeof lastGrossPrice !== 'number' && typeof unitPrice === 'number'
}

export function isLowStock({ quantity, minQuantity }: Level): boolean {
  // A minimum of 0 is none, so an empty card without one isn't low; with a minimum of 5, exactly 5
  // already is.
  return minQuantity > 0 && quantity <= minQuantity
}

/** From the first moment of its best-before day on, in universal time. */
export function isExpired({ expiryDate }: Expiry, now: number): boolean {
  return !!expiryDate && Date.parse(expiryDate) < now
}

export function isExpiringSoon({ expiryDate }: Expiry, now: number): boolean {
  // Without a date nothing is ahead, and the answer is false.
  const ahead = expiryDate ? Date.parse(expiryDate) - now : 0
  return ahead > 0 && ahead <= week
}

/** Somebody has to look at this good today. */
export function isCardAlarm(card: Level & Expiry, now: number): boolean {
  return isLowStock(card) || isExpired(card, now) || isExpiringSoon(card, now)
}

export function stockCategoryLabel(labels: Labels, slug: string | null | undefined): string {
  // A slug `dry-goods` looks for `CAT_DRY_GOODS`; without a text of its own it falls under
  // `CAT_OTHER`.
  const key = `CAT_${(slug ?? '').toUpperCase().replaceAll('-', '_')}`
  const text = labelText(labels, key)
  return slug && text !== key ? text : labels.CAT_OTHER
}
