/*
 * Pins down how amounts in złoty are worded for a voice, language by language, including text that
 * must stay as it is.
 */
import { expect, test } from 'vitest'
import { moneyToWords } from './moneyWords'

// Swedish has no words of its own here and falls back to the English ones.
test.each([
  ['pl-PL', 'Do zapłaty 12,50 zł.', 'Do zapłaty 12 złotych 50 groszy.'],
  ['pl-PL', '0,99 zł i 1 zł', '99 groszy i 1 złoty'],
  ['pl-PL', '22,01 zł', '22 złote 1 grosz'],
  ['pl-PL', '1\u202f234,00\u00a0zł', '1234 złote'],
  ['pl-PL', 'PLN 5, ile zł?', '5 złotych, ile złotych?'],
  ['pl-PL', 'stolik 5, złożone 12,5', 'stolik 5, złożone 12,5'],
  ['de-DE', '2,5 zł', '2 Zloty 50 Groszy'],
  ['uk-UA', '3 зл.', '3 злотих'],
  ['sv-SE', '1,02 zł', '1 zloty 2 groszy'],
])('in %s, "%s" is read as "%s"', (lang, text, words) => {
  expect(moneyToWords(text, lang)).toBe(words)
})
