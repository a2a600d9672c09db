/*
 * Checks lower case by the language of a stubbed page, for whole texts and for labels within a
 * sentence.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { toPageLowerCase, withinSentence } from './lowerCase'

afterEach(() => vi.unstubAllGlobals())

// "no_such" is no valid language tag, so toLocaleLowerCase throws and the plain toLowerCase
// answers.
test.each([
  ['tr', 'ISI', 'ısı'],
  ['pl', 'ŻURek I', 'żurek i'],
  ['no_such', 'BAR', 'bar'],
])('a page in %s', (lang, text, lowered) => {
  vi.stubGlobal('document', { documentElement: { lang } })
  expect(toPageLowerCase(text)).toBe(lowered)
})

test.each([
  ['pl', 'Koszt pracy', 'koszt pracy'],
  ['de', 'Personalkosten', 'Personalkosten'],
])('a label amid others in %s', (lang, label, written) => {
  vi.stubGlobal('document', { documentElement: { lang } })
  expect(withinSentence(label)).toBe(written)
})
