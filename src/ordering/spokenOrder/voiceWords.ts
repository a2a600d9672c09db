import { voiceLexicon, type OrderLexicon } from './voiceLexicon'

type WordList = Exclude<keyof OrderLexicon, 'numbers'>

/** The small words of ordering, as spoken ones are compared with them. */
export type VoiceWords = Readonly<Record<WordList, ReadonlySet<string>>> & {
  numbers: ReadonlyMap<string, number>
}

/** The form in which spoken words and names are compared: lower case without accents. */
export function foldText(text: string): string {
  return (
    text
      .toLowerCase()
      .normalize('NFD')
      .replace(/\p{M}/gu, '')
      // These letters don't come apart into a base letter and an accent.
      .replaceAll('ł', 'l')
      .replaceAll('ı', 'i')
      .replaceAll('ß', 'ss')
  )
}

/** Recognisers write or leave them out as they please. */
export function withoutApostrophes(text: string): string {
  return text.replace(/['’ʼ]/g, '')
}

const prepared = new Map<string, VoiceWords>()

/** The words of a language. Polish ones are always among them, since crews mix the two. */
export function voiceWords(language = 'pl'): VoiceWords {
  const code = language.slice(0, 2).toLowerCase()
  const words = prepared.get(code) ?? prepare(code)
  prepared.set(code, words)
  return words
}

function prepare(code: string): VoiceWords {
  const lexicons = [...new Set(['pl', code])].flatMap((one) => voiceLexicon[one] ?? [])
  const all = (list: WordList) => new Set(lexicons.flatMap((lexicon) => split(lexicon[list])))
  return {
    numbers: new Map(lexicons.flatMap(numberWords)),
    fillers: all('fillers'),
    units: all('units'),
    without: all('without'),
    with: all('with'),
    weak: all('weak'),
    conjunctions: all('conjunctions'),
    sizes: all('sizes'),
  }
}

function numberWords({ numbers }: OrderLexicon): [word: string, value: number][] {
  return Object.entries(numbers).flatMap(([value, words]) =>
    split(words).map((word): [string, number] => [word, Number(value)]),
  )
}

function split(words: string): string[] {
  return foldText(withoutApostrophes(words)).split(/\s+/).filter(Boolean)
}
