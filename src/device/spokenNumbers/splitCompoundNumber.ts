/*
 * Splits a folded word into known number words, trying long pieces first and going back to shorter
 * ones when the rest cannot be split.
 */
import { numberWordTable } from './numberWordTable'

/**
 * They join pieces but carry no value: "vijfentwintig" leaves 5 and 20. Longest first also matters
 * here, as "enhalf" must be tried before "en".
 */
const connectors = ['und', 'en']
const pieces = [...numberWordTable.keys(), ...connectors].sort((a, b) => b.length - a.length)

/** The number words in "fünfundzwanzig" or "trecentocinquanta"; nothing for any other word. */
export function splitCompoundNumber(folded: string): string[] | undefined {
  // "Duemila", with seven letters, is just long enough; shorter words are never split.
  if (folded.length < 7) return
  const words = splitAt(folded)?.filter((piece) => !connectors.includes(piece))
  return words && words.length > 1 ? words : undefined
}

function splitAt(rest: string): string[] | undefined {
  // Nothing left means the whole word was used up; the empty list counts as success, unlike
  // undefined.
  if (!rest) return []
  // No piece may be empty: it would match without shortening the rest, and the recursion would not
  // end.
  for (const piece of pieces) {
    const others = rest.startsWith(piece) ? splitAt(rest.slice(piece.length)) : undefined
    if (others) return [piece, ...others]
  }
}
