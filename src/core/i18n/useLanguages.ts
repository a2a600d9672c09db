import { computed, type ComputedRef } from 'vue'
import { useAuthStore } from '../session/auth'
import { languageName, supportedLanguages } from './languages'

interface LanguageEntry {
  code: string
  /** The country whose flag stands for the language; empty when none does. */
  country: string
  name: string
}

const flagCountries: Record<string, string> = {
  en: 'GB',
  uk: 'UA',
  cs: 'CZ',
  vi: 'VN',
  hi: 'IN',
  ar: 'SA',
  ja: 'JP',
  ko: 'KR',
  zh: 'CN',
  el: 'GR',
  sv: 'SE',
  da: 'DK',
  nb: 'NO',
  et: 'EE',
  sl: 'SI',
  sr: 'RS',
  he: 'IL',
  ms: 'MY',
  fa: 'IR',
  ur: 'PK',
  bn: 'BD',
  ta: 'IN',
  ka: 'GE',
  hy: 'AM',
}

/** Languages whose flag country has the same two letters. */
const ownCountry = 'pl de es fr it pt nl ro ru th tr hu bg fi no lv lt sk hr id'.split(' ')

/** The languages of the interface, each under its own name and with a flag. */
export function useLanguages(): { languages: ComputedRef<LanguageEntry[]> } {
  const auth = useAuthStore()
  return {
    languages: computed(() =>
      supportedLanguages().map((code) => ({
        code,
        country: code === auth.deviceLang && auth.country ? auth.country : flagCountryOf(code),
        name: languageName(code),
      })),
    ),
  }
}

function flagCountryOf(code: string): string {
  return flagCountries[code] ?? (ownCountry.includes(code) ? code.toUpperCase() : '')
}
