/*
 * Loads the list of countries and answers questions about them: their names in a language, flags,
 * dialling prefixes, lengths of telephone numbers and ways to write money. The list is fetched
 * once for the life of the page and shared as one promise. The other exported functions don't load
 * it themselves: they take the list, a country or a code from the caller.
 */
import { byName } from './nameOrder'
import { groupDigits, plainDigits } from './numbers'

interface CurrencyFormat {
  position: 'before' | 'after'
  space: boolean
  decimal: string
  thousands: string
  decimals: number
}

/** What the application knows of a country: telephone, money and languages. */
export interface Country {
  /** Two upper-case letters. */
  code: string
  /** English name. */
  name: string
  native: string
  /** Dialling prefixes, joined by ",". */
  phone: string
  /**
   * Digits without "+". Where it is missing, the first prefix in `phone` stands in.
   */
  phoneCode?: string
  /**
   * Fewest and most digits of a number without its calling code. Unless both are there, the length
   * isn't checked.
   */
  phoneMin?: number
  phoneMax?: number
  /** The main one among countries that share a calling code. */
  phoneMain?: true
  continent: string
  capital: string
  currency: string
  currencySymbol: string
  /**
   * Null leaves the amount unrounded and ungrouped, with the symbol after it if there is one.
   */
  currencyFormat: CurrencyFormat | null
  languages: string[]
}

/**
 * The promise is kept rather than the list, so that calls made during the fetch share it too.
 */
let countries: Promise<readonly Country[]> | null = null
const regionNames = new Map<string, Intl.DisplayNames>()

/** All countries by name, fetched once. A failed fetch is not kept. */
export function loadCountries(): Promise<readonly Country[]> {
  countries ??= fetchCountries().catch((error: unknown) => {
    // Cleared so that the next call fetches anew; those already waiting still get the error.
    countries = null
    throw error
  })
  return countries
}

async function fetchCountries(): Promise<Country[]> {
  const reply = await fetch('/countries/countries.json')
  // fetch rejects only when no reply comes, so a 503 has to be turned into an error here.
  if (!reply.ok) throw new Error(`Failed to load countries.json: ${reply.status}`)
  const byCode = (await reply.json()) as Record<string, Omit<Country, 'code'>>
  return Object.entries(byCode)
    .map(([code, country]) => ({ ...country, code }))
    .sort(byName)
}

export function findCountry(list: readonly Country[], code: string): Country | null {
  // Only the code asked for is put into upper case; those in the list must have it already.
  return list.find((country) => country.code === code.toUpperCase()) ?? null
}

export function countryName(country: Country, language: string): string {
  const name = regionName(country.code, language)
  // For a region it doesn't know, the browser answers with the code itself, which is no name to
  // show.
  return name && name.toUpperCase() !== country.code ? name : country.name
}

function regionName(code: string, language: string): string | undefined {
  try {
    // An invalid language throws here, before anything is stored, and the caller falls back to the
    // English name.
    const names = regionNames.get(language) ?? new Intl.DisplayNames([language], { type: 'region' })
    regionNames.set(language, names)
    return names.of(code)
  } catch {
    return undefined
  }
}

export function countryFlagUrl(code: string): string {
  return `/countries/svg/${code.toLowerCase()}.svg`
}

export function countryPhoneCode(country: Country | null | undefined): string {
  return country?.phoneCode ?? country?.phone.split(',')[0] ?? ''
}

/** The prefixes under which a country's numbers are dialled, with its calling code among them. */
export function countryPhonePrefixes(country: Country | null | undefined): string[] {
  const code = countryPhoneCode(country)
  if (!country || !code) return []
  const prefixes = country.phone
    .split(',')
    .map((prefix) => prefix.trim())
    .filter((prefix) => prefix.startsWith(code))
  // With the code 1 and the prefixes 1268 and 1, the list stays; with 1268 alone, 1 is added at
  // its end.
  return prefixes.includes(code) ? prefixes : [...prefixes, code]
}

export function isPhoneLengthOk(country: Country | null | undefined, text: string): boolean {
  // The text must come without the calling code: "+48 123 456 789" would count 11 digits where PL
  // allows 9.
  const digits = text.replace(/\D/g, '').length
  const { phoneMin, phoneMax } = country ?? {}
  if (!phoneMin || !phoneMax) return digits > 0
  return digits >= phoneMin && digits <= phoneMax
}

/** An amount as the country writes its money: "1 234,50 zł", "CHF 1'234.50", "¥1,235". */
export function formatCountryMoney(
  amount: number,
  { currencySymbol, currencyFormat }: Pick<Country, 'currencySymbol' | 'currencyFormat'>,
): string {
  if (!currencyFormat) return currencySymbol ? `${amount} ${currencySymbol}` : String(amount)
  const { position, space, decimal, thousands, decimals } = currencyFormat
  // Rounds first, then sets the separators: 1234.5 with two decimals, "'" and "." gives
  // "1'234.50".
  const number = groupDigits(plainDigits(amount, decimals, decimals), thousands, decimal)
  const gap = space ? ' ' : ''
  return position === 'before' ? currencySymbol + gap + number : number + gap + currencySymbol
}
