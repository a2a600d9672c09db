/*
 * Cuts a short excerpt out of a help text and splits it into plain and marked pieces, in reading
 * order. Places are found in the folded text but cut from the original, which works because
 * folding keeps every character at its place.
 */
import { foldHelpText } from './searchWords'

export interface SnippetPiece {
  t: string
  /** Something that was searched for. */
  hit: boolean
}

const before = 50
const after = 130

/** The part of a text around the first word found, cut between words, with all finds marked. */
export function helpSnippet(text: string, words: RegExp[]): SnippetPiece[] {
  const folded = foldHelpText(text)
  const finds = words.map((word) => folded.search(word)).filter((place) => place >= 0)
  // Without a find, the excerpt begins at the top of the text.
  const first = finds.length ? Math.min(...finds) : 0
  const start = startOfWord(folded, first)
  const end = endOfWord(folded, first)

  const pieces: SnippetPiece[] = []
  const add = (t: string, hit = false) => t && pieces.push({ t, hit })
  if (start > 0) add('… ')
  let reached = start
  for (const found of folded.slice(start, end).matchAll(toTheEndOfWords(words))) {
    const place = start + found.index
    add(text.slice(reached, place))
    reached = place + found[0].length
    add(text.slice(place, reached), true)
  }
  add(text.slice(reached, end))
  if (end < text.length) add(' …')
  return pieces
}

function startOfWord(text: string, first: number): number {
  const start = first - before
  if (start <= 0) return 0
  const blank = text.indexOf(' ', start)
  // A find at 80 aims for 30 and moves on to the next word; with no blank before the find, the cut
  // stays at 30.
  return blank >= 0 && blank < first ? blank + 1 : start
}

function endOfWord(text: string, first: number): number {
  const end = first + after
  if (end >= text.length) return text.length
  const blank = text.lastIndexOf(' ', end)
  return blank > first ? blank : end
}

/**
 * Stretches a stem over the letters after it, so "zamowien" marks all of "zamowienie". `\p{L}`
 * needs the `u` flag.
 */
function toTheEndOfWords(words: RegExp[]): RegExp {
  return new RegExp(`(?:${words.map(({ source }) => source).join('|')})\\p{L}*`, 'gu')
}
