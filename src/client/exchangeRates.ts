import { apiCall } from '@/core/api/client'

/** What one unit of each currency is worth in the target currency. */
export type ExchangeRates = Record<string, number>

const known = new Map<string, ExchangeRates>()

/** The day's rates into a currency, fetched once a day on each device. Fails without an answer. */
export async function loadExchangeRates(currency: string): Promise<ExchangeRates> {
  const key = `${currency}|${today()}`
  const kept = known.get(key) ?? readStored(key)
  const rates = kept ?? (await fetchRates(currency))
  known.set(key, rates)
  if (!kept) store(key, rates)
  return rates
}

async function fetchRates(currency: string): Promise<ExchangeRates> {
  const reply = await apiCall<{ rates?: ExchangeRates }>('/exchange-rates', {
    query: { to: currency },
    silentHours: true,
  })
  return reply.rates ?? {}
}

/** The device's calendar day, as YYYY-MM-DD. */
function today(): string {
  return new Date().toLocaleDateString('sv-SE')
}

function readStored(key: string): ExchangeRates | null {
  try {
    return JSON.parse(localStorage.getItem(`fxRates:${key}`) ?? 'null') as ExchangeRates | null
  } catch {
    return null
  }
}

function store(key: string, rates: ExchangeRates) {
  try {
    localStorage.setItem(`fxRates:${key}`, JSON.stringify(rates))
  } catch {
    // Kept for the life of the page then.
  }
}
