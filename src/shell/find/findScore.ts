/** How well a phrase fits what was typed or said. */
export interface FindScore {
  words: number
  /** Letters of the words that fit exactly. */
  exact: number
  /** Words of the phrase, where fewer are better. */
  len?: number
  /** 1 for what staff call a place, 0 for its title. */
  explicit: 0 | 1
}

/** All ways in which a phrase fits; none when it doesn't. */
export type PhraseScores = (phrase: string[]) => Omit<FindScore, 'explicit'>[]

/** Positive when the first fits better. */
export function compareFindScores(one: FindScore, other: FindScore): number {
  return (
    one.words - other.words ||
    one.exact - other.exact ||
    (other.len ?? 0) - (one.len ?? 0) ||
    one.explicit - other.explicit
  )
}

export function bestScore(
  phrases: readonly string[],
  words: readonly string[],
  scores: PhraseScores,
): FindScore | null {
  let best: FindScore | null = null
  for (const phrase of phrases) {
    const explicit = words.includes(phrase) ? 1 : 0
    for (const fit of scores(phrase.split(' '))) {
      const score = { ...fit, explicit } as const
      if (!best || compareFindScores(score, best) > 0) best = score
    }
  }
  return best
}

/** Typed words count in any order, and the last one may still be growing. */
export function typedScores(typed: readonly string[]): PhraseScores {
  return (phrase) => {
    let words = 0
    let exact = 0
    typed.forEach((word, index) => {
      const isGrowing = index === typed.length - 1
      if (phrase.includes(word)) {
        words++
        exact += word.length
      } else if (
        phrase.some((one) => wordsMatch(word, one) || (isGrowing && one.startsWith(word)))
      ) {
        words++
      }
    })
    return words ? [{ words, exact, len: phrase.length }] : []
  }
}

/** Spoken words must stand together as in the phrase, wherever in the sentence. */
export function spokenScores(said: readonly string[]): PhraseScores {
  return (phrase) =>
    said.flatMap((_, start) => {
      const heard = said.slice(start, start + phrase.length)
      if (!phrase.every((word, index) => wordsMatch(word, heard[index] ?? ''))) return []
      const exact = phrase.filter((word, index) => word === heard[index]).join('').length
      return [{ words: phrase.length, exact }]
    })
}

/** Endings change with the sentence: "magazynu" is "magazyn". */
function wordsMatch(one: string, other: string): boolean {
  if (one === other) return true
  const shorter = Math.min(one.length, other.length)
  if (shorter < 4) return false
  const stem = Math.max(4, shorter - 2)
  return one.slice(0, stem) === other.slice(0, stem)
}
