import { apiCall } from '@/core/api/client'
import { readStored, writeStored } from '@/core/deviceStorage'

/** What one unit of each currency is worth in the target currency. */
export type ExchangeRates = Record<string, number>

const known = new Map<string, ExchangeRates>()

/** The day's rates into a currency, fetched once a day on each device. Fails without an answer. */
export async function loadExchangeRates(currency: string): Promise<ExchangeRates> {
  const key = `fxRates:${currency}|${today()}`
  const kept = known.get(key) ?? readRates(key)
  const rates = kept ?? (await fetchRates(currency))
  known.set(key, rates)
  if (!kept) {
    forgetPastDays()
    writeStored(key, JSON.stringify(rates))
  }
  return rates
}

async function fetchRates(currency: string): Promise<ExchangeRates> {
  const reply = await apiCall<{ rates?: ExchangeRates }>('/exchange-rates', {
    query: { to: currency },
    silentBackground: true,
  })
  return reply.rates ?? {}
}

/** The device's calendar day, as YYYY-MM-DD. */
function today(): string {
  return new Date().toLocaleDateString('sv-SE')
}

/** Over the years they would fill the device's storage. */
function forgetPastDays() {
  try {
    const stored = Object.keys(localStorage).filter((key) => key.startsWith('fxRates:'))
    for (const key of stored) if (!key.endsWith(today())) localStorage.removeItem(key)
  } catch {
    // A barred storage holds none.
  }
}

function readRates(key: string): ExchangeRates | null {
  try {
    return JSON.parse(readStored(key) ?? 'null') as ExchangeRates | null
  } catch {
    return null
  }
}
