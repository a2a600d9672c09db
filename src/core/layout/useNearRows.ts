import { onScopeDispose, shallowReactive, watch } from 'vue'

/**
 * Which rows of a long list are on the screen or not far from it: only those need to be drawn. Each
 * child of the list carries its id as `data-row`; the place of one that isn't drawn stays free.
 */
export function useNearRows(
  list: () => HTMLElement | null | undefined,
  rows: () => readonly unknown[],
  usualHeight: number,
  /** So many rows are drawn wherever they are. */
  short = 30,
) {
  const near = shallowReactive(new Set<string>())
  const heights = new Map<string, number>()
  const watched = new WeakSet<Element>()

  const sight = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const row = target as HTMLElement
        const id = row.dataset.row ?? ''
        if (isIntersecting) near.add(id)
        else if (near.delete(id) && row.offsetHeight) heights.set(id, row.offsetHeight)
      }
    },
    // Of this document, which may stand in another's frame; in a dialog the list scrolls by itself.
    { root: document, rootMargin: '50% 0px', scrollMargin: '50% 0px' },
  )
  watch(
    // The list itself may come after its rows.
    [rows, list],
    () => {
      for (const row of list()?.children ?? []) {
        if (!watched.has(row)) sight.observe(row)
        watched.add(row)
      }
    },
    { flush: 'post', immediate: true },
  )
  onScopeDispose(() => sight.disconnect())

  return {
    isNear: (id: string) => rows().length <= short || near.has(id),
    /** The style that keeps the place of a row that isn't drawn. As text it is written only once. */
    placeOf: (id: string) => `height: ${heights.get(id) ?? usualHeight}px`,
  }
}
