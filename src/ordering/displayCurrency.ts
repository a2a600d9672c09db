import { ref, shallowRef } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'
import { plainDigits } from '@/core/i18n/numbers'
import { loadExchangeRates, type ExchangeRates } from './exchangeRates'

const storageKey = 'morentaDisplayCurrency'

const symbols: Record<string, string> = {
  EUR: '€',
  USD: '$',
  GBP: '£',
  CZK: 'Kč',
  UAH: '₴',
  SEK: 'kr',
  NOK: 'kr',
  DKK: 'kr',
}

const codes: Record<string, string> = {
  zł: 'PLN',
  zl: 'PLN',
  '€': 'EUR',
  $: 'USD',
  '£': 'GBP',
  Kč: 'CZK',
  '₴': 'UAH',
}

const display = ref<string>()
const rates = shallowRef<{ currency: string; factors: ExchangeRates }>()

/** About what an amount is in the second currency that this device was set to show, if any. */
export function useDisplayCurrency() {
  display.value ??= readStored(storageKey) ?? ''
  return { display, setDisplay, ensureRates, converted }
}

function setDisplay(code: string) {
  display.value = code
  writeStored(storageKey, code)
  return ensureRates()
}

async function ensureRates() {
  const currency = display.value
  if (!currency || rates.value?.currency === currency) return
  // Without rates there is no second amount; the next screen asks again.
  const factors = await loadExchangeRates(currency).catch(() => null)
  if (factors && currency === display.value) rates.value = { currency, factors }
}

/** `symbol` is that of the amount's own currency. */
function converted(amount: number, symbol: string): string | null {
  const own = codes[symbol.trim()] ?? symbol.trim().toUpperCase()
  const currency = display.value
  if (!own || !currency || own === currency || rates.value?.currency !== currency) return null
  const factor = rates.value.factors[own]
  if (!factor) return null
  return `≈ ${plainDigits(amount * factor, 2, 2)} ${symbols[currency] ?? currency}`
}
