import { nextTick, watch, type WatchSource } from 'vue'
import { prefersReducedMotion } from './reducedMotion'

const glide = { duration: 250, easing: 'cubic-bezier(0.2, 0, 0, 1)' }

/**
 * Lets the rows of a long list glide to their new places when it changes. Only what is on or near
 * the screen moves, so that a list of hundreds costs no more than a short one. To be called where the
 * rows come from: once a parent has redrawn, it is too late to see where they stood.
 */
export function useRowMoves(
  list: () => HTMLElement | null | undefined,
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

  /** For the list's clicks: a finger that taps twice must not hit the row that has just come under it. */
  function guardMoving(event: Event) {
    const rows = [...(list()?.children ?? [])]
    const touched = rows.find((row) => row.contains(event.target as Node))
    if (touched?.getAnimations().length) event.stopPropagation()
  }

  /** Where the rows stand, as far as one screen above and below. */
  function nearRows(): [Element, number][] {
    const near: [Element, number][] = []
    for (const row of list()?.children ?? []) {
      const { top } = row.getBoundingClientRect()
      if (top > innerHeight) break
      if (top > -200) near.push([row, top])
    }
    return near
  }

  return { guardMoving }
}
