/**
 * Writes public/countries: what the application knows of each country, and its flag. Run it by hand
 * when a country changes its money, its name or its flag. It needs packages that nothing else uses:
 *
 *   npm install --no-save countries-list libphonenumber-js country-flag-icons
 *   node tools/countries.mjs
 */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { countries } from 'countries-list'
import { currencies } from 'countries-list/currencies'
import * as flags from 'country-flag-icons/string/3x2'
import { Metadata } from 'libphonenumber-js/core'
import phoneNumbers from 'libphonenumber-js/max/metadata'

/** Parts of other countries that have a flag and a calling code, but no place in ISO 3166-1. */
const noCountries = ['AC', 'TA']

/** Where people in the country write something else than the published lists. */
const corrections = {
  CV: { currencySymbol: '$' },
  CZ: { languages: ['cs', 'sk'] },
  JP: { currencySymbol: '¥' },
  KZ: { phone: '76,77' },
}

function phoneFields(code) {
  const metadata = new Metadata(phoneNumbers)
  if (!metadata.hasCountry(code)) return {}
  metadata.selectNumberingPlan(code)
  const phoneCode = metadata.numberingPlan.callingCode()
  // Staff and guests leave their mobile numbers.
  const mobile = metadata.numberingPlan.type('MOBILE')
  const lengths = (mobile ?? metadata.numberingPlan).possibleLengths()
  const isMain = phoneNumbers.country_calling_codes[phoneCode][0] === code
  return {
    phoneCode,
    phoneMin: Math.min(...lengths),
    phoneMax: Math.max(...lengths),
    ...(isMain && { phoneMain: true }),
  }
}

function moneyFields(code, { currency: [currency], languages }) {
  if (!currency) return { currency: '', currencySymbol: '', currencyFormat: null }
  const { symbolNative, decimals } = currencies[currency]
  const locales = [...languages.map((language) => `${language}-${code}`), 'en']
  const parts = new Intl.NumberFormat(locales, {
    style: 'currency',
    currency,
    currencyDisplay: 'narrowSymbol',
    minimumFractionDigits: 1,
  }).formatToParts(1234567.5)
  const place = (type) => parts.findIndex((part) => part.type === type)
  const [first, last] = [place('currency'), place('integer')].sort((a, b) => a - b)
  const between = parts.slice(first, last).filter(({ type }) => type === 'literal')
  return {
    currency,
    currencySymbol: symbolNative,
    currencyFormat: {
      position: place('currency') < place('integer') ? 'before' : 'after',
      space: between.some(({ value }) => /\s/.test(value)),
      decimal: parts[place('decimal')].value,
      thousands: parts[place('group')].value.replace('’', "'"),
      decimals,
    },
  }
}

const folder = fileURLToPath(new URL('../public/countries/', import.meta.url))
rmSync(folder, { recursive: true, force: true })
mkdirSync(`${folder}svg`, { recursive: true })

const codes = Object.keys(countries)
  .filter((code) => !noCountries.includes(code))
  .sort()

const lines = codes.map((code) => {
  const { name, native, phone, continent, capital, languages } = countries[code]
  const fields = {
    name,
    native,
    phone: phone.join(),
    ...phoneFields(code),
    continent,
    capital,
    ...moneyFields(code, countries[code]),
    languages,
    ...corrections[code],
  }
  return `${JSON.stringify(code)}:${JSON.stringify(fields)}`
})
writeFileSync(`${folder}countries.json`, `{\n${lines.join(',\n')}\n}\n`)

// Kosovo's code is not an official one; the application shows it without a flag.
for (const code of codes.filter((code) => code !== 'XK')) {
  writeFileSync(`${folder}svg/${code.toLowerCase()}.svg`, flags[code])
}
