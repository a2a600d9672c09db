/*
 * Checks which sample menu a visitor or a venue is given, and that the text card of each sample
 * was parsed into usable dishes.
 */
import { expect, test } from 'vitest'
import { pickSampleCountry, sampleCountryFromLocale, sampleKeys } from './sampleCountries'
import { sampleMenus } from './sampleMenus'

// A region anywhere in the list beats a language before it: "pl", "en-GB" gives gb. In
// "zh-Hant-TW" the second part is a script and matches no country, so us remains.
test.each([
  [['de-CH'], 'ch'],
  [['pt-BR', 'pt'], 'br'],
  [['uk-UA'], 'ua'],
  [['uk'], 'ua'],
  [['pl', 'en-GB'], 'gb'],
  [['cs-CZ'], 'cs'],
  [['tr-TR', 'zh-Hant-TW'], 'us'],
  [[], 'us'],
])('whoever prefers %j is shown the sample of "%s"', (locales, key) => {
  expect(sampleCountryFromLocale(locales)).toBe(key)
})

test('a venue is shown the sample of its own country', () => {
  expect(pickSampleCountry('PL')).toBe('pl')
  expect(pickSampleCountry('CZ')).toBe('cs')
})

test.each(sampleKeys)('the sample "%s" can be read to its last line', (key) => {
  const { categories } = sampleMenus[key]
  const items = categories.flatMap((category) => category.items)
  expect(items.length).toBeGreaterThanOrEqual(16)
  // Written as a negation to catch NaN too: a misspelt heading is read as a dish without a price,
  // and NaN <= 0 would be false.
  expect(items.filter(({ name, price }) => !name || !(price > 0))).toEqual([])
  expect(items.every(({ prepTimeMinutes = 2 }) => prepTimeMinutes >= 2)).toBe(true)
  expect(new Set(items.map(({ station }) => station))).toEqual(new Set(['kitchen', 'bar']))
})
