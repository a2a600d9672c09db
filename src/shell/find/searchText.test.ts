/*
 * Fixes the form in which search phrases are compared, including letters that need special
 * treatment and text that leaves nothing.
 */
import { expect, test } from 'vitest'
import { normalizeSearchText } from './searchText'

// 'İ' becomes an 'i' with a combining dot, which is then stripped. In 'Йогурт, 2%' the comma and
// space shrink to one space, and the one left by '%' is trimmed.
test.each([
  ['Lista zakupów', 'lista zakupow'],
  ['Płatności i napiwki', 'platnosci i napiwki'],
  ['Pokaż mi MAGAZYN!', 'pokaz mi magazyn'],
  ['değiştir', 'degistir'],
  ['İstanbul', 'istanbul'],
  ['Йогурт, 2%', 'иогурт 2'],
  ['?!', ''],
])('%s is compared as "%s"', (text, phrase) => {
  expect(normalizeSearchText(text)).toBe(phrase)
})
