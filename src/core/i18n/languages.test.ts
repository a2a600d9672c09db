/*
 * Checks how language tags become codes and how a device gets its first language and country. The
 * browser and the setting are stubbed globals, while the list of supported languages is state of
 * the module, which has to be put back for each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  browserLanguage,
  defaultCountry,
  defaultLanguage,
  isSupportedLanguage,
  languageName,
  normalizeLanguage,
  setSupportedLanguages,
  supportedLanguages,
  uiLanguages,
} from './languages'

function openDevice(languages: string[], languageCountry: string) {
  vi.stubGlobal('navigator', { languages, language: languages[0] ?? '' })
  vi.stubGlobal('window', { runtimeConfig: { languageCountry } })
}

beforeEach(() => setSupportedLanguages(uiLanguages))
afterEach(() => vi.unstubAllGlobals())

// The tag is trimmed before it is cut at "-", "_" or ";", so " De;q=0.8" gives "de", while "de
// ;q=0.8" leaves "de " with its blank, which is no code.
test.each([
  ['pl-PL,pl;q=0.9', 'pl'],
  ['EN_gb', 'en'],
  [' De;q=0.8', 'de'],
  ['de ;q=0.8', null],
  ['xx', null],
  ['', null],
  [undefined, null],
])('the tag %s means %s', (tag, code) => {
  expect(normalizeLanguage(tag)).toBe(code)
})

test("the server's list replaces the built-in one when it names any language", () => {
  setSupportedLanguages(['xx', ''])
  expect(supportedLanguages()).toEqual(uiLanguages)
  setSupportedLanguages(['EN', 'pl-PL', 'xx'])
  expect(supportedLanguages()).toEqual(['en', 'pl'])
  expect(isSupportedLanguage('PL')).toBe(true)
  expect(isSupportedLanguage('de')).toBe(false)
})

// For sv and fr-CA without a setting, sv isn't supported and has no region, so fr and CA win, yet
// the browser's own language stays sv. In zh-Hant-TW the second part has four letters, hence no
// country.
test.each([
  [['de-DE'], 'pl-PL', 'pl', 'PL', 'de'],
  [['de-DE'], '', 'de', 'DE', 'de'],
  [['sv', 'fr-CA'], '', 'fr', 'CA', 'sv'],
  [['zh-Hant-TW', 'sv'], '', 'en', '', 'zh'],
  [[], '', 'en', '', ''],
])(
  'a browser in %j with the setting "%s" starts in %s',
  (tags, setting, language, country, own) => {
    openDevice(tags, setting)
    expect([defaultLanguage(), defaultCountry(), browserLanguage()]).toEqual([
      language,
      country,
      own,
    ])
  },
)

test.each([
  ['de', 'Deutsch'],
  ['sv', 'Svenska'],
  ['tr', 'Türkçe'],
  ['xx', 'XX'],
  ['no code', 'NO CODE'],
])('%s is called %s', (code, name) => {
  expect(languageName(code)).toBe(name)
})
