/** Draws that come out the same whenever the same seed is given. */
export interface Chance {
  /** From 0 up to, but not including, 1. */
  next(): number
  /** A whole number; both ends can come. */
  between(from: number, to: number): number
  /** True this often: 0.1 is one time in ten. */
  happens(share: number): boolean
  /** Some come more often than others. */
  pick<Item>(items: readonly Item[], weightOf?: (item: Item) => number): Item | undefined
}

export function chanceOf(seed: string): Chance {
  let state = 2166136261
  for (const letter of seed) state = Math.imul(state ^ letter.charCodeAt(0), 16777619)
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  return {
    next,
    between: (from, to) => from + Math.floor(next() * (to - from + 1)),
    happens: (share) => next() < share,
    pick(items, weightOf = () => 1) {
      let left = next() * items.reduce((sum, item) => sum + weightOf(item), 0)
      return items.find((item) => (left -= weightOf(item)) < 0) ?? items.at(-1)
    },
  }
}
