import { onScopeDispose, shallowReactive, watch } from 'vue'

/** So many rows out of sight are drawn in one frame: a slow tablet has to keep up with the finger. */
const rowsInFrame = 5

/** How much of the screen (px) lists that come in this frame may still fill at once. */
let freeHeight = 0
let isFreeHeightKnown = false

/**
 * The rows that come with their list instead of a frame later: as many as are seen of one that is
 * opened in the middle of the screen. When a search opens many lists, the first ones have them.
 */
function firstIds(rows: readonly unknown[], usualHeight: number): string[] {
  if (!isFreeHeightKnown) {
    isFreeHeightKnown = true
    freeHeight = innerHeight / 2
    requestAnimationFrame(() => (isFreeHeightKnown = false))
  }
  const first = rows.slice(0, Math.max(0, Math.ceil(freeHeight / usualHeight)))
  freeHeight -= first.length * usualHeight
  return first.flatMap((row) => idOf(row) ?? [])
}

function idOf(row: unknown): string | undefined {
  const id = (row as { id?: unknown } | undefined)?.id
  return typeof id === 'string' ? id : undefined
}

/**
 * Which rows of a long list are on the screen or not far from it: only those need to be drawn. Each
 * child of the list carries its id as `data-row`, and outside of tables the class `near-row`; the place
 * of one that isn't drawn stays free.
 */
export function useNearRows(
  list: () => HTMLElement | null | undefined,
  rows: () => readonly unknown[],
  usualHeight: number,
  /** So many rows are drawn wherever they are. */
  short = 30,
) {
  const near = shallowReactive(new Set(firstIds(rows(), usualHeight)))
  const heights = new Map<string, number>()
  const watched = new WeakSet<Element>()

  /** Not far from the screen, and still to be drawn. */
  const waiting = new Set<string>()
  let frame = 0
  function drawWaiting() {
    frame = 0
    for (const id of [...waiting].slice(0, rowsInFrame)) {
      waiting.delete(id)
      near.add(id)
    }
    if (waiting.size) frame = requestAnimationFrame(drawWaiting)
  }

  // What comes between drawn rows is seen at once: drawn a frame later, it would cost a second layout.
  watch(rows, (now, before) => {
    const known = new Set(before.map(idOf))
    const isDrawn = (row: unknown) => near.has(idOf(row) ?? '')
    const come = now.filter(
      (row, at) => !known.has(idOf(row)) && (isDrawn(now[at - 1]) || isDrawn(now[at + 1])),
    )
    if (come.length > rowsInFrame) return
    for (const row of come) near.add(idOf(row) ?? '')
  })

  /**
   * Far from the screen by now, and still drawn. One new row moves another one out: to draw the whole
   * list anew for each of them would cost more than the new row itself.
   */
  const left = new Set<string>()
  function leave(id: string) {
    if (near.has(id)) left.add(id)
    if (left.size < rowsInFrame) return
    for (const one of left) near.delete(one)
    left.clear()
  }

  const sight = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting, boundingClientRect } of entries) {
        const row = target as HTMLElement
        const id = row.dataset.row ?? ''
        left.delete(id)
        if (!isIntersecting) {
          waiting.delete(id)
          // Asking the row itself would have the whole page laid out.
          const height = boundingClientRect.height / zoomOf(row)
          // In a list that is hidden for a while the rows stay drawn, and are there when it comes back.
          if (!height && row.isConnected) continue
          if (near.has(id) && height) heights.set(id, height)
          leave(id)
        } else if (isInSight(boundingClientRect)) near.add(id)
        else if (!near.has(id)) waiting.add(id)
      }
      if (waiting.size) frame ||= requestAnimationFrame(drawWaiting)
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
  onScopeDispose(() => {
    sight.disconnect()
    cancelAnimationFrame(frame)
  })

  return {
    isNear: (id: string) => rows().length <= short || near.has(id),
    /** The style that keeps the place of a row that isn't drawn. As text it is written only once. */
    placeOf: (id: string) => `height: ${heights.get(id) ?? usualHeight}px`,
  }
}

/** Older browsers measure an element without its zoom, and don't know this. */
const zoomOf = (element: { currentCSSZoom?: number }) => element.currentCSSZoom ?? 1

function isInSight({ top, bottom }: DOMRectReadOnly): boolean {
  return top < innerHeight && bottom > 0
}
