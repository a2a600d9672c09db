/**
 * How a language says numbers, by value. Words that mean the same are separated by blanks; a word
 * that two languages share stands in one of them.
 */
export interface NumberWords {
  /** Added up: "twenty" and "five". */
  numbers?: Record<number, string>
  /** Multiplies what was said before it, or one. */
  hundred?: string
  /** Means a hundred only behind a number: alone, the Czech "set" is something else. */
  hundreds?: string
  /** Thousands and millions. */
  scales?: Record<number, string>
  /** A part of the number just before it ("three quarters"), else of one. */
  fractions?: Record<number, string>
  /** Comes on top of whatever stands before it: "zwei einhalb". */
  addedFractions?: Record<number, string>
}

export interface NumberWord {
  kind: 'number' | 'hundred' | 'hundreds' | 'scale' | 'fraction' | 'addedFraction'
  value: number
}

type NumberWordTable = ReadonlyMap<string, NumberWord>

/** Finds a word in any of the languages, written the way `fold` leaves it. */
export function tableOf(languages: NumberWords[], fold: (word: string) => string): NumberWordTable {
  return new Map(
    languages
      .flatMap(wordsOf)
      .flatMap(({ words, ...meaning }) => words.split(' ').map((word) => [fold(word), meaning])),
  )
}

function wordsOf(language: NumberWords): (NumberWord & { words: string })[] {
  const { hundred, hundreds } = language
  return [
    ...byValue('number', language.numbers),
    ...byValue('hundred', hundred && { 100: hundred }),
    ...byValue('hundreds', hundreds && { 100: hundreds }),
    ...byValue('scale', language.scales),
    ...byValue('fraction', language.fractions),
    ...byValue('addedFraction', language.addedFractions),
  ]
}

function byValue(kind: NumberWord['kind'], words: Record<number, string> | '' = {}) {
  return Object.entries(words).map(([value, words]) => ({ kind, value: Number(value), words }))
}
