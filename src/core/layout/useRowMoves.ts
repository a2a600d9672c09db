import { nextTick, watch, type ShallowRef, type WatchSource } from 'vue'
import { prefersReducedMotion } from './reducedMotion'

const glide = { duration: 250, easing: 'cubic-bezier(0.2, 0, 0, 1)' }

/**
 * Lets the rows of a long list glide to their new places when it changes. Only what is on or near
 * the screen moves, so that a list of hundreds costs no more than a short one.
 */
export function useRowMoves(
  list: Readonly<ShallowRef<HTMLElement | null>>,
  rows: WatchSource<unknown>,
) {
  watch(rows, async () => {
    if (prefersReducedMotion()) return
    const before = nearRows()
    await nextTick()
    for (const [row, top] of before) {
      const moved = row.isConnected ? top - row.getBoundingClientRect().top : 0
      if (Math.abs(moved) < 1) continue
      row.animate([{ transform: `translateY(${moved}px)` }, { transform: 'none' }], glide)
    }
  })

  /** Where the rows stand, as far as one screen above and below. */
  function nearRows(): [Element, number][] {
    return [...(list.value?.children ?? [])].flatMap((row) => {
      const { top } = row.getBoundingClientRect()
      return top > -innerHeight && top < 2 * innerHeight ? [[row, top]] : []
    })
  }
}
