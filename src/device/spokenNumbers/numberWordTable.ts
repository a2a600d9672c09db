/*
 * Turns the word lists of the languages into three lookup tables, built once on import, and
 * answers what a single word means. A word is first looked up as written, then folded among the
 * Turkish words, then folded among the other languages, and last tried as a half measure. The
 * folded table is exported because splitCompoundNumber takes its pieces from it and sumNumberWords
 * looks those pieces up again. Within one table, a later language replaces an earlier one's
 * meaning for the same key.
 */
import { czech } from './languages/czech'
import { dutch } from './languages/dutch'
import { english, englishFractions } from './languages/english'
import { french } from './languages/french'
import { german } from './languages/german'
import { italian } from './languages/italian'
import { polish, polishFractions } from './languages/polish'
import { portuguese } from './languages/portuguese'
import { romanian } from './languages/romanian'
import { russian } from './languages/russian'
import { spanish } from './languages/spanish'
import { turkish, turkishFractions } from './languages/turkish'
import { ukrainian } from './languages/ukrainian'
import { normalizeNumberWord } from './normalizeNumberWord'
import { tableOf, type NumberWord } from './numberWords'

/** The words that other words are put together from: "fünfundzwanzig". Accents don't count. */
export const numberWordTable = tableOf(
  [
    german,
    dutch,
    spanish,
    french,
    italian,
    portuguese,
    russian,
    ukrainian,
    czech,
    romanian,
    polishFractions,
    englishFractions,
    turkishFractions,
  ],
  normalizeNumberWord,
)

/**
 * Added fractions, as plainWords sets them apart from the figure before: "2½" is 2 + 0.5. The
 * table below folds nothing, so its words must arrive in small letters and with their accents.
 */
const glyphs = { addedFractions: { 0.5: '½', 0.25: '¼', 0.75: '¾' } }
const asWritten = tableOf([polish, english, glyphs], (word) => word)
const turkishWords = tableOf([turkish], normalizeNumberWord)

/** Half a kilo, half a glass: Slavic languages say it in one word. */
const halfMeasure =
  /^(?:pol|пол|пів|pul)(?:kilo|kil|kg|litr|литр|літр|кило|кіло|килограм|кілограм|порц|стакан|склянк|чашк|банк|пачк|бутылк|пляшк|ложк|porc|szklank|sloik|lyzk|butelk|opakow|sklenic|hrnk|lahv|balen)/

/**
 * The first table that knows the word wins, so the order decides what a word shared by several
 * languages means. "Полкило" is in none of them as a whole and gets its 0.5 from the pattern.
 */
export function findNumberWord(word: string): NumberWord | undefined {
  const folded = normalizeNumberWord(word)
  return (
    asWritten.get(word) ??
    turkishWords.get(folded) ??
    numberWordTable.get(folded) ??
    (halfMeasure.test(folded) ? { kind: 'fraction', value: 0.5 } : undefined)
  )
}

/**
 * Counts both kinds, since "half" multiplies and "½" adds, yet either may follow a conjunction. An
 * unknown word is no fraction.
 */
export function isFractionWord(word: string): boolean {
  const kind = findNumberWord(word)?.kind
  return kind === 'fraction' || kind === 'addedFraction'
}

/** Polish and English words below a hundred, and such figures: what coins are counted with. */
export function isBelowHundred(word: string): boolean {
  // "Fifty" and "50" pass; "hundred" is of another kind and "120" has three digits.
  // readTrailingCoins cuts behind the last word that fails, so "sto dwadzieścia groszy" becomes
  // 100 and 20 hundredths.
  const known = asWritten.get(word)
  return /^\d{1,2}$/.test(word) || (known?.kind === 'number' && known.value < 100)
}
