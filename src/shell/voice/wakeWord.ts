import { normalizeSearchText } from '../find/searchText'

/** The product's name as it is compared, and what recognisers make of it. */
const wakeWord = 'morenta'
const misheard = ['morendo']
const shortestKey = 5
const furthest = 2

/** Recognisers of other languages write the name in their own letters. */
const latin: Record<string, string> = Object.fromEntries(
  Array.from('абвгґдеєжзиіклмнопрстуфхцчшщыэюя', (letter, index) => [
    letter,
    Array.from('abvggdeezziiklmnoprstufhccssyeua')[index] ?? '',
  ]),
)

/**
 * The question of somebody who begins with the product's name; empty when they said nothing else,
 * null when they didn't say it at all.
 */
export function stripWakeWord(text: string): string | null {
  const words = text.split(/\s+/).filter(Boolean)
  const one = distance(words.slice(0, 1))
  const two = words.length > 1 ? distance(words.slice(0, 2)) : Infinity
  if (Math.min(one, two) > furthest) return null
  const rest = words.slice(two < one ? 2 : 1).join(' ')
  return rest.replace(/^[\s,.:;!?…–—-]+/, '')
}

/** How far some words, written as one, are from the name. */
function distance(words: string[]): number {
  const key = normalizeSearchText(words.join(''))
    .replaceAll(' ', '')
    .replace(/[\u0400-\u04ff]/g, (letter) => latin[letter] ?? '')
    .replaceAll('w', 'v')
    .replaceAll('z', 's')
  if (key.length < shortestKey) return Infinity
  return misheard.includes(key) ? 0 : editDistance(key, wakeWord)
}

/** How many letters must be put in, left out or changed to make one word of the other. */
function editDistance(one: string, other: string): number {
  let row = Array.from({ length: other.length + 1 }, (_, index) => index)
  for (const [index, letter] of Array.from(one).entries()) {
    const next = [index + 1]
    for (const [column, wanted] of Array.from(other).entries()) {
      const changed = (row[column] ?? 0) + (letter === wanted ? 0 : 1)
      next.push(Math.min(changed, (row[column + 1] ?? 0) + 1, (next[column] ?? 0) + 1))
    }
    row = next
  }
  return row.at(-1) ?? 0
}
