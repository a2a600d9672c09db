/*
 * Serves a fixed table of currencies, converted to the one named in `to`; an unknown one gets no
 * rates.
 */
import { staff, type Endpoint } from '../../server/endpoint.ts'

/** What one unit of each currency is worth in złote. */
const worth: Record<string, number> = {
  PLN: 1,
  EUR: 4.26,
  USD: 3.64,
  GBP: 4.92,
  CHF: 4.55,
  CZK: 0.17,
  UAH: 0.087,
}

export const exchangeRateEndpoints: Endpoint[] = [
  staff('GET', '/exchange-rates', ({ query }) => {
    const target = worth[query.get('to') ?? '']
    // For EUR, USD becomes 3.64 / 4.26, about 0.854.
    const rates = Object.entries(worth).map(([code, value]) => [code, value / (target ?? 1)])
    return { rates: target ? (Object.fromEntries(rates) as Record<string, number>) : {} }
  }),
]
