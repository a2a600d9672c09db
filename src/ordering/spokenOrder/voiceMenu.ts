import { tokenizeOrder, type VoiceToken } from './orderTokens'
import { voiceWords, type VoiceWords } from './voiceWords'

/** What a menu says of a dish, as far as people say it when they order. */
export interface SpokenMenuItem {
  id: string
  /** Its own name first. */
  names: readonly string[]
  category?: string
  options: readonly SpokenMenuOption[]
}

interface SpokenMenuOption {
  id: string
  name: string
  /** The question that the option answers. */
  group?: string
  /** The option leaves an ingredient out. */
  removes: boolean
}

/** One word of a name. */
interface NameToken {
  /** Its place in the menu's vocabulary. */
  word: number
  /** Too small a word to tell the dish by. */
  weak: boolean
  size: boolean
  /** The word holds a figure: "Piwo 0%" is not just any beer. */
  figure: boolean
}

export type Name = readonly NameToken[]

export interface VoiceMenuItem {
  id: string
  names: readonly Name[]
  /** The telling words of its own name. */
  core: ReadonlySet<string>
  category: Name
  options: readonly { id: string; removes: boolean; names: readonly Name[] }[]
}

export interface VoiceMenu {
  words: VoiceWords
  /** Every word of the names once: a phrase is compared with each of them, not with each dish. */
  vocabulary: readonly VoiceToken[]
  items: readonly VoiceMenuItem[]
  /** By word, the places of the items that it names. */
  namedBy: readonly (readonly number[])[]
}

/** Prepares a menu for spoken and typed orders in a language. */
export function buildVoiceMenu(items: readonly SpokenMenuItem[], language: string): VoiceMenu {
  const words = voiceWords(language)
  const vocabulary: VoiceToken[] = []
  const places = new Map<string, number>()
  const known = new Map<string, Name>()

  function placeOf(token: VoiceToken): number {
    const place = places.get(token.raw) ?? vocabulary.push(token) - 1
    places.set(token.raw, place)
    return place
  }

  function nameTokens(name: string): Name {
    const before = known.get(name)
    if (before) return before
    const tokens = tokenizeOrder(name, words).map((token) => ({
      word: placeOf(token),
      figure: /\d/.test(token.raw),
      weak:
        words.weak.has(token.fold) || words.conjunctions.has(token.fold) || /\d/.test(token.raw),
      size: words.sizes.has(token.fold),
    }))
    known.set(name, tokens)
    return tokens
  }

  function prepare({ id, names, category = '', options }: SpokenMenuItem): VoiceMenuItem {
    const prepared = [...new Set(names)].filter(Boolean).map(nameTokens)
    const telling = (prepared[0] ?? []).filter(({ weak, size }) => !weak && !size)
    return {
      id,
      names: prepared,
      core: new Set(telling.flatMap(({ word }) => vocabulary[word]?.fold ?? [])),
      category: nameTokens(category).filter(({ weak }) => !weak),
      options: options.map(({ id: optionId, name, group, removes }) => ({
        id: optionId,
        removes,
        names: [name, ...(group ? [`${group} ${name}`] : [])].map(nameTokens),
      })),
    }
  }

  const prepared = items.map(prepare)
  const namedBy: number[][] = vocabulary.map(() => [])
  prepared.forEach(({ names, category }, place) => {
    for (const { word } of [...names.flat(), ...category]) namedBy[word]?.push(place)
  })
  return { words, vocabulary, items: prepared, namedBy }
}
