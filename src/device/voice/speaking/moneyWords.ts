/*
 * Rewrites amounts in złoty as words a voice can read, in the language of that voice. Three
 * patterns run over the text in turn: amount before sign, sign before amount, then signs left
 * without an amount. The first two share one replacer, which picks plural forms from the table.
 */
import { pluralFormIndex } from '@/core/i18n/plural'

/** The forms for one, few and many, as far as a language has them. */
interface CurrencyWords {
  zloty: string[]
  grosz: string[]
}

const english: CurrencyWords = { zloty: ['zloty', 'zlotys'], grosz: ['grosz', 'groszy'] }

const moneyWords: Record<string, CurrencyWords> = {
  pl: { zloty: ['złoty', 'złote', 'złotych'], grosz: ['grosz', 'grosze', 'groszy'] },
  en: english,
  de: { zloty: ['Zloty'], grosz: ['Grosz', 'Groszy'] },
  es: { zloty: ['esloti', 'eslotis'], grosz: ['grosz', 'groszy'] },
  fr: english,
  it: { zloty: ['zloty'], grosz: ['grosz', 'groszy'] },
  pt: { zloty: ['zlóti', 'zlótis'], grosz: ['grosz', 'groszy'] },
  nl: { zloty: ['zloty'], grosz: ['grosz', 'groszy'] },
  cs: { zloty: ['zlotý', 'zloté', 'zlotých'], grosz: ['groš', 'groše', 'grošů'] },
  ro: { zloty: ['zlot', 'zloți', 'de zloți'], grosz: ['groș', 'groși', 'de groși'] },
  ru: { zloty: ['злотый', 'злотых', 'злотых'], grosz: ['грош', 'гроша', 'грошей'] },
  uk: { zloty: ['злотий', 'злотих', 'злотих'], grosz: ['грош', 'гроші', 'грошів'] },
  tr: { zloty: ['zloti'], grosz: ['groş'] },
}

const blank = '[ \\u00a0\\u202f]'
/**
 * Group 1 is the whole part, with or without thousands separators, and group 2 one or two
 * decimals: "1 234,00" gives "1 234" and "00", while "1.234" is read as 1234.
 */
const amount = `(\\d{1,3}(?:[ \\u00a0\\u202f.,]\\d{3})+|\\d+)(?:[.,](\\d{1,2}))?`
const wordStart = '(?<![\\p{L}\\d])'
/**
 * \b would not do: it doesn't count "ł" as a letter and would find the sign "zł" in "złożone".
 */
const wordEnd = '(?![\\p{L}\\d])'
const sign = '(?:zł|PLN)'

const amountThenSign = new RegExp(
  `(?<![\\d.,])${amount}${blank}*(?:zł|PLN|зл\\.?)${wordEnd}`,
  'giu',
)
const signThenAmount = new RegExp(`${wordStart}${sign}${blank}*${amount}(?!\\d)`, 'giu')
const loneSign = new RegExp(`${wordStart}${sign}${wordEnd}`, 'giu')

/** Voices stumble over "12,50 zł": they are given "12 złotych 50 groszy". */
export function moneyToWords(text: string, lang: string): string {
  const language = lang.slice(0, 2).toLowerCase() || 'pl'
  const { zloty, grosz } = moneyWords[language] ?? english

  function counted(number: number, forms: string[]): string {
    // A language missing from the table gets English words, so it must be counted by English rules
    // too.
    const index = pluralFormIndex(number, moneyWords[language] ? language : 'en')
    // Languages list fewer forms where the later ones are the same; the last one then serves for
    // higher indexes.
    return `${number} ${forms[Math.min(index, forms.length - 1)]}`
  }

  function inWords(_: string, integer: string, decimals = ''): string {
    const whole = Number(integer.replace(/\D/g, ''))
    // Padding on the right makes "12,5" 50 groszy, not 5; without decimals it gives 0.
    const cents = Number(decimals.padEnd(2, '0'))
    if (!cents) return counted(whole, zloty)
    return [...(whole ? [counted(whole, zloty)] : []), counted(cents, grosz)].join(' ')
  }

  // The order matters: in "12 zł 50" the sign belongs to the 12, and lone signs can only be told
  // once the amounts are gone.
  return text
    .replace(amountThenSign, inWords)
    .replace(signThenAmount, inWords)
    .replace(loneSign, () => zloty.at(-1) ?? '')
}
