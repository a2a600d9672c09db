import type { LabelKey } from '@/core/i18n/labels'

/** The words of a name without accents. Those of other alphabets don't count. */
function nameWords(text: string): string[] {
  const plain = text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/ł/gi, 'l')
  return plain
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter(Boolean)
}

/** The same word, also in another form: "naleśnik" and "naleśniki". */
function wordsAlike(one: string, other: string): boolean {
  const length = Math.min(one.length, other.length)
  if (length < 3) return one === other
  const stem = Math.min(4, length)
  return one.slice(0, stem) === other.slice(0, stem)
}

/**
 * How a short name has left its name behind, so that the kitchen would cook another dish: it begins
 * otherwise and shares no word, or holds a word that the name doesn't have.
 */
export function shortNameDrift(
  name: string,
  shortName: string | null | undefined,
): 'first' | 'word' | null {
  const words = nameWords(name)
  const short = nameWords(shortName ?? '')
  const [firstWord] = words
  const [firstShort] = short
  if (!firstWord || !firstShort) return null
  const known = short.filter((word) => words.some((one) => wordsAlike(one, word)))
  if (known.length === short.length) return null
  return known.length || wordsAlike(firstWord, firstShort) ? 'word' : 'first'
}

/** What is to be said about it. */
export const driftLabels = {
  first: 'MENU_SHORT_NAME_MISMATCH',
  word: 'MENU_SHORT_NAME_OTHER_WORD',
} as const satisfies Record<string, LabelKey>
