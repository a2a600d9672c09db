import { computed, shallowRef, watch } from 'vue'
import { groupBy } from '@/core/groupBy'
import { findCountry, formatCountryMoney, loadCountries, type Country } from '@/core/i18n/countries'
import { plainDigits } from '@/core/i18n/numbers'
import { useAuthStore } from '@/core/session/auth'
import { loadExchangeRates, type ExchangeRates } from './exchangeRates'

/** What a menu's prices are in. */
export interface MenuMoneySource {
  /** ISO code; PLN when missing. */
  currency?: string
  /** Where the venue is. */
  country?: string
  currencySymbol?: string
}

/**
 * Menu prices written as people write them where the venue is, and about what they are in the
 * money of the reader's own country.
 */
export function useMenuMoney(source: () => MenuMoneySource) {
  const auth = useAuthStore()
  const countries = shallowRef<readonly Country[]>([])
  const rates = shallowRef<ExchangeRates>({})
  // Without the list, prices are written plainly.
  loadCountries().then(
    (list) => (countries.value = list),
    () => undefined,
  )

  const menuCurrency = computed(() => source().currency || 'PLN')
  const menuCountry = computed(
    () =>
      findCountry(countries.value, source().country ?? '') ??
      usualCountry(countries.value, menuCurrency.value),
  )
  const homeCountry = computed(() => findCountry(countries.value, auth.country))
  const homeCurrency = computed(() => {
    const currency = homeCountry.value?.currency.toUpperCase() ?? ''
    return currency === menuCurrency.value ? '' : currency
  })
  const rate = computed(() => (homeCurrency.value ? rates.value[menuCurrency.value] : undefined))

  watch(
    homeCurrency,
    async (currency) => {
      rates.value = {}
      if (!currency) return
      const loaded = await loadExchangeRates(currency).catch(() => ({}))
      if (currency === homeCurrency.value) rates.value = loaded
    },
    { immediate: true },
  )

  function fmt(amount: number | null | undefined, symbol?: string): string {
    const country = menuCountry.value
    const currencySymbol = symbol || source().currencySymbol || country?.currencySymbol || ''
    if (country?.currencyFormat) {
      return formatCountryMoney(amount ?? 0, { ...country, currencySymbol })
    }
    return `${plainDigits(amount ?? 0, 2, 2)} ${currencySymbol}`.trim()
  }

  /** Nothing when the reader's money is the menu's, or its rate is unknown. */
  function alt(amount: number): string | null {
    const country = homeCountry.value
    const worth = amount * (rate.value ?? 0)
    return country && Number.isFinite(worth) && worth > 0
      ? formatCountryMoney(worth, country)
      : null
  }

  return { fmt, alt, hasAlt: computed(() => rate.value !== undefined), homeCurrency }
}

/** One of the countries that write this currency in the way most of them do. */
function usualCountry(countries: readonly Country[], currency: string): Country | null {
  const formats = countries.flatMap((country) => {
    if (country.currency !== currency || !country.currencyFormat) return []
    const { position, space, decimal, thousands, decimals } = country.currencyFormat
    return { country, format: JSON.stringify([position, space, decimal, thousands, decimals]) }
  })
  const byFormat = groupBy(formats, ({ format }) => format)
  // Sorting keeps the order of equals, so the first format by name wins a tie.
  const [most] = [...byFormat.values()].sort((a, b) => b.length - a.length)
  return most?.[0]?.country ?? null
}
