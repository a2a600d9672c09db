import type { RetailPromotion } from './records'

const symbols: Record<string, string> = { PLN: 'zł', EUR: '€', CZK: 'Kč', GBP: '£', USD: '$' }

/** A price as the leaflet prints it: "4,99 zł". */
export function leafletPrice(amount: number, currency: string): string {
  return `${amount.toFixed(2).replace('.', ',')} ${symbols[currency] ?? currency}`
}

/** "09.03" */
export function leafletDay(validTo: string): string {
  return validTo.replace(/^\d{4}-(\d{2})-(\d{2}).*$/s, '$2.$1')
}

export function discountText(percent: number): string {
  return `−${Math.abs(percent)}%`
}

/** The most that any of them takes off; empty when none says. */
export function bestDiscount(promotions: readonly RetailPromotion[]): string {
  const best = Math.max(0, ...promotions.map(({ discountPct }) => Math.abs(discountPct ?? 0)))
  return best ? discountText(best) : ''
}
