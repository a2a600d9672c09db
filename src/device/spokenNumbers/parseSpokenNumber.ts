import { roundMoney } from '@/core/money'
import { markAddedFractions } from './markAddedFractions'
import { isBelowHundred } from './numberWordTable'
import { plainWords, singleSpaced } from './plainWords'
import { readDigitNumber } from './readDigitNumber'
import { sumNumberWords } from './sumNumberWords'

const currencies = anyOf(
  'zł złotych złote złoty pln euro eur dolarów dolary dolar usd gbp funtów funt zloti',
)
const coins = anyOf('grosze groszy groszami grosza grosz gr cents cent centów')
const decimalPoints = anyOf(
  'przecinek kropka punkt point comma virgül virgul nokta komma coma punto virgule virgola ' +
    'vírgula virgula virgulă запятая кома čárka carka',
)
const fillers = anyOf('i and oraz plus minus ve')

function anyOf(words: string): RegExp {
  return new RegExp(`(?<![\\p{L}\\d])(?:${words.replaceAll(' ', '|')})(?![\\p{L}\\d])`, 'gu')
}

/**
 * The quantity or amount that somebody said or typed in any of the thirteen languages, to two
 * decimals: "dwa i pół", "1 234,50 zł", "quatre-vingt-dix". Null when there is no number in it.
 */
export function parseSpokenNumber(text: string | null | undefined): number | null {
  const said = markAddedFractions(plainWords(text ?? ''))
  const number = readNotesAndCoins(said) ?? readAmount(said)
  return number === null ? null : roundMoney(number)
}

/** "12 złotych 5 groszy": what follows the currency counts hundredths. */
function readNotesAndCoins(text: string): number | null {
  const [notes = '', ...rest] = text.split(currencies)
  const change = rest.join(' ')
  if (!mentionsCoins(change)) return null
  const whole = notes.trim() ? readAmount(notes) : 0
  const hundredths = readAmount(change.replace(coins, ' '))
  return whole === null || hundredths === null ? null : whole + hundredths / 100
}

function mentionsCoins(text: string): boolean {
  return text.search(coins) >= 0
}

function readAmount(text: string): number | null {
  const numbers = singleSpaced(
    text
      .replace(currencies, ' ')
      .replace(coins, ' ')
      .replace(decimalPoints, ' . ')
      .replace(fillers, ' '),
  ).replace(/ ?\. (?=\d)/g, '.')
  const figures = isFigures(numbers) ? readDigitNumber(numbers) : null
  if (figures !== null) return figures

  // A point between digits belongs to its figure; any other was said.
  const parts = numbers.split(/(?<!\d)\.|\.(?!\d)/).map((part) => part.trim())
  const [whole = '', decimals] = parts.filter(Boolean)
  if (decimals) return readWithDecimals(whole, decimals)
  return (mentionsCoins(text) ? readTrailingCoins(whole.split(' ')) : null) ?? readPart(whole)
}

function isFigures(text: string): boolean {
  return /^[\d ,.]+$/.test(text)
}

function readPart(text: string): number | null {
  return isFigures(text) ? readDigitNumber(text) : sumNumberWords(text.split(' '))
}

/** "Two point five" and "two point fifty" are both two and a half. */
function readWithDecimals(whole: string, decimals: string): number | null {
  const number = readPart(whole)
  const fraction = readPart(decimals) ?? 0
  const places = fraction >= 100 ? 1000 : fraction >= 10 ? 100 : 10
  return number === null ? null : number + fraction / places
}

/** "Sto dwadzieścia groszy": the last numbers below a hundred are coins, those before are not. */
function readTrailingCoins(words: string[]): number | null {
  const lastNote = words.findLastIndex((word) => !isBelowHundred(word))
  const whole = readPart(words.slice(0, lastNote + 1).join(' '))
  const hundredths = readPart(words.slice(lastNote + 1).join(' '))
  if (whole === null || hundredths === null || hundredths >= 100) return null
  return whole + hundredths / 100
}
