import { idOf } from '../seed/idOf.ts'

/** How alike two words are, whatever their ending: "cebuli" and "cebula". */
function wordLikeness(one: string, other: string): number {
  let same = 0
  while (same < one.length && one[same] === other[same]) same++
  const share = same / Math.max(one.length, other.length)
  return same >= 3 && share >= 0.55 ? share : 0
}

/** The entry whose name is most like what was said; none when no word of it is there. */
export function mostAlike<Entry extends { name: string }>(
  entries: Iterable<Entry>,
  said: string,
): Entry | undefined {
  const wanted = idOf(said).split('-')
  let best: Entry | undefined
  let most = 0
  for (const entry of entries) {
    const words = idOf(entry.name).split('-')
    const found = words.map((word) => Math.max(...wanted.map((one) => wordLikeness(one, word))))
    const matches = found.filter((likeness) => likeness > 0)
    // Of two names that fit, the one with less besides is meant.
    const score = matches.reduce((sum, one) => sum + one, 0) - (words.length - matches.length) / 10
    // The first word says what it is: potato vodka is no potato.
    if (!found[0] || score <= most) continue
    best = entry
    most = score
  }
  return best
}
