import { normalizeNumberWord } from './normalizeNumberWord'
import { isFractionWord } from './numberWordTable'

/** Stands between a number and the fraction on top of it. Nobody can say or type it. */
export const addMarker = '\u{e000}'

const conjunctions = new Set(
  'i oraz plus and und y et e en a și ve с и з і й та'.split(' ').map(normalizeNumberWord),
)
const articles = new Set('a an un une uno una um uma ein eine einen een o'.split(' '))

/**
 * "Two and a half" is two and a half more, while "two halves" is one: the conjunction, which means
 * nothing elsewhere, gives way to a mark.
 */
export function markAddedFractions(text: string): string {
  const words = text.split(' ')
  const joinsFraction = (index: number) => {
    if (!conjunctions.has(normalizeNumberWord(words[index] ?? ''))) return false
    const [next = '', afterNext = ''] = words.slice(index + 1)
    return (
      isFractionWord(next) || (articles.has(normalizeNumberWord(next)) && isFractionWord(afterNext))
    )
  }
  return words.map((word, index) => (joinsFraction(index) ? addMarker : word)).join(' ')
}
