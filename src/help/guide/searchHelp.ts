/*
 * Finds the pieces of readable topics that match a query. The query becomes folded, stemmed
 * patterns, each piece is scored against them, and those at 0 drop out. Snippets are made last,
 * just for the hits within the limit, with the same patterns.
 */
import { helpSnippet, type SnippetPiece } from './helpSnippet'
import { readableHelpTopics } from './helpTopics'
import type { HelpSearchEntry, HelpTopic } from './records'
import { countMatches, foldHelpText, helpWordPattern, stemHelpWord } from './searchWords'

export interface HelpHit {
  slug: string
  topicTitle: string
  /** The section; empty for the topic's opening. */
  id: string
  title: string
  find: string
  snippet: SnippetPiece[]
}

/** The pieces of the help that hold every word of the query, best first. */
export function searchHelp(query: string, limit = 12): HelpHit[] {
  const words = wordsOf(query)
  // Needed before scoring: with no words, `reduce` would get an empty array without a starting
  // value and throw.
  if (!words.length) return []
  return readableHelpTopics()
    .flatMap((topic) =>
      topic.search.map((entry) => ({ topic, entry, score: scoreOf(topic, entry, words) })),
    )
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, limit)
    .map(({ topic, entry: { id, title, find, text } }) => ({
      slug: topic.slug,
      topicTitle: topic.title,
      id,
      title,
      find,
      snippet: helpSnippet(text, words),
    }))
}

/**
 * "e-maile, hasla!" gives patterns for "e-mai" and "hasl". Hyphens inside a word stay until
 * `helpWordPattern` makes them optional.
 */
function wordsOf(query: string): RegExp[] {
  return foldHelpText(query)
    .split(/[^\p{L}\p{N}-]+/u)
    .map((word) => word.replaceAll(/^-+|-+$/g, ''))
    .filter((word) => word.length >= 2)
    .map((word) => helpWordPattern(stemHelpWord(word)))
}

/** 0 unless every word is there. */
function scoreOf(topic: HelpTopic, entry: HelpSearchEntry, words: RegExp[]): number {
  const topicTitle = foldHelpText(topic.title)
  const title = foldHelpText(entry.title)
  const text = foldHelpText(entry.text)
  // A word in the piece's title and twice in its text scores 5 + 2 = 7. The text counts for 3 at
  // most, so a long one can't win by repetition.
  const scores = words.map(
    (word) =>
      (countMatches(title, word) && 5) +
      (countMatches(topicTitle, word) && 3) +
      Math.min(countMatches(text, word), 3),
  )
  return scores.includes(0) ? 0 : scores.reduce((sum, score) => sum + score)
}
