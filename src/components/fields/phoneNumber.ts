import {
  countryPhoneCode,
  countryPhonePrefixes,
  isPhoneLengthOk,
  type Country,
} from '@/core/i18n/countries'

interface DetectedPhone {
  country: Country | null
  /** The digits after the calling code; all of them when no country was found. */
  national: string
}

/** Reads an international number, "+44 20…" or "0044 20…". The longest matching prefix wins. */
export function detectPhoneCountry(countries: readonly Country[], text: string): DetectedPhone {
  const digits = text
    .replace(/[^\d+]/g, '')
    .replaceAll('+', '')
    .replace(/^00/, '')
  let country: Country | null = null
  let longest = 0
  for (const candidate of digits ? countries : []) {
    for (const prefix of countryPhonePrefixes(candidate)) {
      if (!digits.startsWith(prefix)) continue
      const isMainOfEquals = prefix.length === longest && candidate.phoneMain && !country?.phoneMain
      if (prefix.length > longest || isMainOfEquals) {
        country = candidate
        longest = prefix.length
      }
    }
  }
  // An area prefix, such as the 268 of 1268, is dialled as part of the national number.
  return { country, national: digits.slice(countryPhoneCode(country).length) }
}

/** A number typed without its country; the 0 dialled in front of it at home goes. */
export function nationalDigits(text: string): string {
  return text.replace(/\D/g, '').replace(/^0+/, '')
}

/** Whether a text is, or is about to become, a number with its country in front. */
export function isInternational(text: string): boolean {
  return /^(\+|00|0$)/.test(text.trim())
}

/** Whether the country says how long its numbers are, and this one is. */
export function isComplete({ country, national }: DetectedPhone): boolean {
  return !!country?.phoneMin && !!country.phoneMax && isPhoneLengthOk(country, national)
}

/** Countries with a calling code by name, own name, code or the first digits of the number. */
export function searchPhoneCountries(countries: readonly Country[], search: string): Country[] {
  const text = search.trim().toLowerCase()
  const digits = text.replace(/\D/g, '')
  return countries.filter(
    (country) =>
      countryPhoneCode(country) &&
      (country.native.toLowerCase().includes(text) ||
        country.name.toLowerCase().includes(text) ||
        country.code.toLowerCase().startsWith(text) ||
        (digits && countryPhonePrefixes(country).some((prefix) => prefix.startsWith(digits)))),
  )
}
