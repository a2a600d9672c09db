/*
 * Runs the phone helpers against the application's own country file, loaded once through the real
 * loader. A replaced `fetch` answers with that file, so no server is needed.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { loadCountries, type Country } from '@/core/i18n/countries'
import countryFile from '../../../public/countries/countries.json'
import { detectPhoneCountry, nationalDigits, searchPhoneCountries } from './phoneNumber'

let countries: readonly Country[]

beforeAll(async () => {
  // Has to come before `loadCountries`, which would otherwise ask the real `fetch`.
  vi.stubGlobal('fetch', async () => Response.json(countryFile))
  countries = await loadCountries()
  // Vitest calls a function returned from `beforeAll` once the tests are done.
  return () => vi.unstubAllGlobals()
})

test.each([
  ['+48 600 100 200', 'PL', '600100200'],
  ['0048600100200', 'PL', '600100200'],
  ['+1 212 555 0100', 'US', '2125550100'],
  // The longer prefix wins, and its digits stay in the national number.
  ['+1 268 464 1234', 'AG', '2684641234'],
  ['+7 701 234 5678', 'KZ', '7012345678'],
  ['+7 912 345 6789', 'RU', '9123456789'],
  // Guernsey, Jersey and the Isle of Man share 44.
  ['+44 20 7946 0958', 'GB', '2079460958'],
  ['+4', undefined, '4'],
  ['+', undefined, ''],
])('%s is a number of %s', (text, code, national) => {
  // Without a match the country is null, and `?.` makes it the undefined of the table.
  const found = detectPhoneCountry(countries, text)
  expect([found.country?.code, found.national]).toEqual([code, national])
})

test('the 0 dialled at home does not belong to the number', () => {
  expect(nationalDigits('0600 100-200')).toBe('600100200')
})

// A prefix must begin with the digits searched for, so 1268 doesn't find a bare 1.
test.each([
  ['+48', ['PL']],
  ['polska', ['PL']],
  [' Poland ', ['PL']],
  ['1268', ['AG']],
  ['xyz', []],
])('searching for %j finds %j', (search, codes) => {
  expect(searchPhoneCountries(countries, search).map(({ code }) => code)).toEqual(codes)
})
