import { countryFlagUrl, countryName, findCountry, type Country } from '@/core/i18n/countries'
import { browserTags } from '@/core/i18n/languages'

/** An example of a menu, as a place of that country might have it. */
export interface SampleMenu {
  categories: { name: string; items: SampleItem[] }[]
}

export interface SampleItem {
  name: string
  /** In the country's currency. */
  price: number
  description?: string
  prepTimeMinutes?: number
  station: 'kitchen' | 'bar'
}

/** The countries that have a sample, in the order of their picker. Czechia goes by its language. */
export const sampleMenuCountries = {
  gb: { symbol: '£' },
  us: { symbol: '$' },
  au: { symbol: '$' },
  za: { symbol: 'R' },
  pl: { symbol: 'zł' },
  de: { symbol: '€' },
  at: { symbol: '€' },
  ch: { symbol: 'CHF' },
  nl: { symbol: '€' },
  es: { symbol: '€' },
  mx: { symbol: '$' },
  ar: { symbol: '$' },
  fr: { symbol: '€' },
  it: { symbol: '€' },
  pt: { symbol: '€' },
  br: { symbol: 'R$' },
  ru: { symbol: '₽' },
  ua: { symbol: '₴' },
  cs: { symbol: 'Kč' },
  ro: { symbol: 'lei' },
} as const

export type SampleKey = keyof typeof sampleMenuCountries

export const sampleKeys = Object.keys(sampleMenuCountries) as SampleKey[]

/** Which sample fits a language whose country is unknown. */
const sampleLanguageCountries: Readonly<Record<string, SampleKey>> = {
  en: 'gb',
  pl: 'pl',
  de: 'de',
  es: 'es',
  fr: 'fr',
  it: 'it',
  pt: 'pt',
  ru: 'ru',
  uk: 'ua',
  cs: 'cs',
  ro: 'ro',
  nl: 'nl',
}

const countryCode = (key: SampleKey) => (key === 'cs' ? 'cz' : key)

function sampleOfCountry(code: string): SampleKey | undefined {
  return sampleKeys.find((key) => countryCode(key) === code.toLowerCase())
}

/** The sample for a venue; where none fits its country, the one for whoever looks at it. */
export function pickSampleCountry(venueCountry: string | null | undefined): SampleKey {
  return sampleOfCountry(venueCountry ?? '') ?? sampleCountryFromLocale()
}

/** A country anywhere in the browser's list says more than a language before it. */
export function sampleCountryFromLocale(locales: readonly string[] = browserTags()): SampleKey {
  const parts = locales.map((locale) => locale.toLowerCase().split('-'))
  const byCountry = parts.map(([, region]) => sampleOfCountry(region ?? ''))
  const byLanguage = parts.map(([language]) => sampleLanguageCountries[language ?? ''])
  return [...byCountry, ...byLanguage].find((key) => key !== undefined) ?? 'us'
}

export function sampleFlagUrl(key: SampleKey): string {
  return countryFlagUrl(countryCode(key))
}

export function sampleCountryTitle(
  key: SampleKey,
  countries: readonly Country[],
  language: string,
): string {
  const country = findCountry(countries, countryCode(key))
  return country ? countryName(country, language) : countryCode(key).toUpperCase()
}
