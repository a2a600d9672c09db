import { idOf } from '../seed/idOf.ts'

/** How alike two words are, whatever their ending: "cebuli" and "cebula". */
function wordLikeness(one: string, other: string): number {
  let same = 0
  while (same < one.length && one[same] === other[same]) same++
  const share = same / Math.max(one.length, other.length)
  return same >= 3 && share >= 0.55 ? share : 0
}

/** The entries whose names are like what was said, the most alike first. */
export function alike<Entry extends { name: string }>(
  entries: Iterable<Entry>,
  said: string,
): Entry[] {
  const wanted = idOf(said).split('-')
  return [...entries]
    .map((entry) => {
      const words = idOf(entry.name).split('-')
      const found = words.map((word) => Math.max(...wanted.map((one) => wordLikeness(one, word))))
      const matches = found.filter((likeness) => likeness > 0)
      // Of two names that fit, the one with less besides is meant.
      const unsaid = (words.length - matches.length) / 10
      const score = matches.reduce((sum, one) => sum + one, 0) - unsaid
      // The first word says what it is: potato vodka is no potato.
      return { entry, score: found[0] ? score : 0 }
    })
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score)
    .map(({ entry }) => entry)
}

/** The entry whose name is most like what was said; none when no word of it is there. */
export function mostAlike<Entry extends { name: string }>(
  entries: Iterable<Entry>,
  said: string,
): Entry | undefined {
  return alike(entries, said)[0]
}
