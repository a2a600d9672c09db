/*
 * Ranks the dishes of a prepared menu against typed text. Each typed word that survives the filter
 * is compared with the whole vocabulary first, which gives one row of values per typed word. A
 * dish then only looks up its own words in those rows, by the vocabulary place that its name
 * tokens carry. A dish counts by its best name, and a name has to answer every typed word or it
 * scores 0 and drops out.
 */
import { tokenizeOrder, type VoiceToken } from './orderTokens'
import type { Name, VoiceMenu } from './voiceMenu'
import { tokenSimilarity } from './wordSimilarity'

/** The dishes that somebody types for, the best first, with every letter that is added. */
export function searchMenuText(text: string, { words, vocabulary, items }: VoiceMenu): string[] {
  // The word sets hold folded words, so they are asked with `fold`, while `raw` shows whether a
  // digit was typed.
  const typed = tokenizeOrder(text, words).filter(({ raw, fold, num }) => {
    // A number written as a word, such as "dwa", is taken for a quantity and ignored. One typed in
    // digits stays, because a name may hold a figure: "Piwo 0%".
    const isSpelledNumber = num !== undefined && !/\d/.test(raw)
    return !isSpelledNumber && !words.fillers.has(fold) && !words.units.has(fold)
  })
  // An early way out: without typed words all scores would be 0 and the filter at the end would
  // drop every dish anyway.
  if (!typed.length) return []
  // The outer index is the typed word and the inner one the place in `vocabulary`, the same number
  // as `word` in a name token. The order of the vocabulary must therefore stay as the menu was
  // built.
  const values = typed.map((word) => vocabulary.map((named) => valueOf(word, named)))

  // Adds up the best value of each typed word within one name. For "Piwo jasne", "pi" begins the
  // first word and gives 1.2, "jas" begins the second and gives 1.1, so both together score 2.3.
  function scoreOf(name: Name): number {
    let score = 0
    for (const value of values) {
      // The 0 covers a name without tokens, for which `Math.max` would otherwise give -Infinity.
      const best = Math.max(
        0,
        ...name.map(({ word }, index) => {
          const { similarity = 0, begins = false } = value[word] ?? {}
          // A typed beginning outranks any similarity, which ends at 1, so a dish stays high while
          // its word is still being typed. The first word of a name weighs a little more than the
          // later ones.
          return begins ? Math.max(similarity, index ? 1.1 : 1.2) : similarity
        }),
      )
      // One typed word that fits nowhere rules the name out, however well the others fit. Each
      // further letter or word can thus narrow the list.
      if (!best) return 0
      score += best
    }
    return score
  }

  // Names compete rather than add up, so a dish with many names gains nothing by their number. The
  // sort is stable: dishes with equal scores keep the order of the menu.
  return items
    .map(({ id, names }) => ({ id, score: Math.max(0, ...names.map(scoreOf)) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .map(({ id }) => id)
}

function valueOf(typed: VoiceToken, named: VoiceToken) {
  // A single letter occurs inside too many words to count there, though it still counts as a
  // beginning through `begins`.
  const isInside = typed.fold.length >= 2 && named.fold.includes(typed.fold)
  // Being inside a word lifts a low similarity to 0.5 but never lowers a better one: "iwo" gets
  // 0.5 for "piwo", while "herbaty" keeps 0.86 for "herbata" (six letters in common, one left over
  // on each side).
  return {
    similarity: Math.max(tokenSimilarity(typed, named), isInside ? 0.5 : 0),
    begins: named.fold.startsWith(typed.fold),
  }
}
