/*
 * Runs the country functions on the application's own country file, served through a stubbed
 * fetch. The list is loaded once before the tests, which then share it and must not change it.
 */
import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest'
import {
  countryFlagUrl,
  countryName,
  countryPhonePrefixes,
  findCountry,
  formatCountryMoney,
  isPhoneLengthOk,
  loadCountries,
  type Country,
} from './countries'
import countryFile from '../../../public/countries/countries.json'

/**
 * Only the keys are used, so no picture is loaded. They are paths from the project's root, hence
 * the "/public" put before each flag's address below.
 */
const flags = Object.keys(import.meta.glob('/public/countries/svg/*.svg'))

let countries: readonly Country[]

/**
 * Throws with the code, so that a missing country doesn't show up as a puzzling null later.
 */
function country(code: string): Country {
  const found = findCountry(countries, code)
  if (!found) throw new Error(`No country ${code}`)
  return found
}

beforeAll(async () => {
  // Each call gets a new Response, because a body can be read only once.
  const serve = vi.fn(async (_path: string) => Response.json(countryFile))
  vi.stubGlobal('fetch', serve)

  // The failure has to come first: once a list has loaded, it is kept and nothing is fetched
  // again.
  serve.mockResolvedValueOnce(new Response('', { status: 503 }))
  await expect(loadCountries()).rejects.toThrow('Failed to load countries.json: 503')

  const [list, sameList] = await Promise.all([loadCountries(), loadCountries()])
  expect(sameList).toBe(list)
  // Three loads make two fetches: one that failed and was forgotten, and one that the pair shared.
  expect(serve.mock.calls).toEqual([['/countries/countries.json'], ['/countries/countries.json']])
  countries = list
})
afterEach(() => vi.unstubAllGlobals())

describe('the country file', () => {
  test('lists every country by name, with its flag', () => {
    expect(countries).toHaveLength(250)
    // The order is that of the names, not of the codes: AX stands before AL.
    expect(countries.slice(0, 3).map(({ code }) => code)).toEqual(['AF', 'AX', 'AL'])
    const withoutFlag = countries.filter(
      ({ code }) => !flags.includes(`/public${countryFlagUrl(code)}`),
    )
    expect(withoutFlag.map(({ code }) => code)).toEqual(['XK'])
  })

  test('names one main country for each calling code', () => {
    const called = countries.filter(({ phoneCode }) => phoneCode)
    const main = called.filter(({ phoneMain }) => phoneMain)
    expect(called).toHaveLength(243)
    expect(main).toHaveLength(205)
    // As many different codes as main countries: no two of them claim the same one.
    expect(new Set(main.map(({ phoneCode }) => phoneCode)).size).toBe(205)
    expect(
      main.filter(({ phoneCode }) => /^(1|7|44)$/.test(phoneCode ?? '')).map(({ code }) => code),
    ).toEqual(['RU', 'GB', 'US'])
  })

  test('has nothing but names for a land without people', () => {
    // Without bounds for its length, any number with a digit in it passes, as the cases for AQ
    // below show.
    expect(country('AQ')).toMatchObject({ currency: '', currencyFormat: null, languages: [] })
    expect(country('AQ')).not.toHaveProperty('phoneMin')
  })

  test.each([
    ['PL', '+48', [9, 9], 'PLN', ['pl']],
    ['DE', '+49', [10, 11], 'EUR', ['de']],
    ['CZ', '+420', [9, 9], 'CZK', ['cs', 'sk']],
    ['CH', '+41', [9, 9], 'CHF', ['de', 'fr', 'it']],
  ])('%s: %s with %j digits, %s, %j', (code, calling, digits, currency, languages) => {
    const { phoneCode, phoneMin, phoneMax, ...rest } = country(code)
    expect([`+${phoneCode}`, [phoneMin, phoneMax]]).toEqual([calling, digits])
    expect(rest).toMatchObject({ currency, languages })
  })
})

// The bare calling code has to be among the prefixes, as 1 is for DO beside 1809, 1829 and 1849.
test.each([
  ['PL', ['48']],
  ['DO', ['1809', '1829', '1849', '1']],
  ['KZ', ['76', '77', '7']],
  ['VA', ['39']],
  ['XK', ['383']],
  ['AG', ['1268', '1']],
])('numbers of %s begin with %j', (code, prefixes) => {
  expect(countryPhonePrefixes(country(code))).toEqual(prefixes)
})

// The first number has 8 digits where PL needs 9; spaces and hyphens don't count.
test.each([
  ['PL', '12 34 56 78', false],
  ['PL', '123-456-789', true],
  ['DE', '1512 3456789', true],
  ['AQ', '7', true],
  ['AQ', 'brak', false],
])('in %s the number %s may be right: %s', (code, number, ok) => {
  expect(isPhoneLengthOk(country(code), number)).toBe(ok)
})

// Rounding comes before the sign and the symbol: -0.001 becomes a plain zero, and 1234.5 without
// decimals becomes 1,235. In CV "$" is the decimal sign as well as the symbol.
test.each([
  ['PL', 1234.5, '1\u00a0234,50 zł'],
  ['PL', -1234.5, '-1\u00a0234,50 zł'],
  ['PL', -0.001, '0,00 zł'],
  ['CH', 1234.5, "CHF 1'234.50"],
  ['JP', 1234.5, '¥1,235'],
  ['CV', 1234.5, '1\u00a0234$50 $'],
  ['SA', 1234.5, '1٬234٫50 ر.س.'],
  ['AQ', 5, '5'],
])('money in %s: %s is %s', (code, amount, text) => {
  expect(formatCountryMoney(amount, country(code))).toBe(text)
})

test('money without a known format is the plain amount', () => {
  expect(formatCountryMoney(5, { currencySymbol: 'zł', currencyFormat: null })).toBe('5 zł')
})

test('a country is called by its name in the language, else in English', () => {
  expect(countryName(country('de'), 'pl')).toBe('Niemcy')
  // No region has the code QX, so the browser gives the code back and the English name steps in.
  // An empty language makes it throw, with the same result.
  expect(countryName({ ...country('DE'), code: 'QX' }, 'pl')).toBe('Germany')
  expect(countryName(country('DE'), '')).toBe('Germany')
  expect(findCountry(countries, '')).toBeNull()
})
