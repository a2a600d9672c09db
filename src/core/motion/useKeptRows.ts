import { onMounted, watch, type WatchSource } from 'vue'

/** Before rows have stood for so long (ms) nobody aims at one: the page is still filling. */
const timeToAim = 500

/** How far the page has been scrolled for it so far (px), without anybody wanting to be elsewhere. */
let scrolled = 0
export const scrolledForRows = () => scrolled

/**
 * Keeps the rows in sight where they are while something above them comes or goes: nobody's finger
 * may land on another row than the one it was aimed at. Browsers do it only on a page that has been
 * scrolled, and for its topmost row.
 */
export function useKeptRows(changing: WatchSource, rows: () => Iterable<Element>) {
  let before: readonly { row: Element; top: number }[] | undefined
  let firstShownAt: number | undefined
  const noteFirstRows = () => {
    if (firstShownAt === undefined && [...rows()].length) firstShownAt = performance.now()
  }
  onMounted(noteFirstRows)

  watch(
    changing,
    () => {
      const aimed = firstShownAt !== undefined && performance.now() - firstShownAt > timeToAim
      before ??= aimed ? rowsInSight(rows()) : []
    },
    // Asked as soon as anything else of the page was drawn, they would have it laid out once more.
    { flush: 'sync' },
  )
  watch(
    changing,
    () => {
      noteFirstRows()
      const shifts = before?.flatMap(({ row, top }) => (row.isConnected ? [topOf(row) - top] : []))
      before = undefined
      // Some rows may also have changed places among themselves.
      const shift = mostFrequent(shifts?.map(Math.round) ?? [])
      if (!shift) return
      const from = scrollY
      scrollBy({ top: shift, behavior: 'instant' })
      scrolled += scrollY - from
    },
    { flush: 'post' },
  )
}

/** To measure hundreds of rows takes long: those too far away to be drawn are only empty places. */
function rowsInSight(rows: Iterable<Element>) {
  const found: { row: Element; top: number }[] = []
  for (const row of rows) {
    if (!row.firstElementChild) continue
    const { top, bottom, height } = row.getBoundingClientRect()
    // The next ones stand lower still.
    if (top >= innerHeight) break
    if (height && bottom > 0) found.push({ row, top })
  }
  return found
}

function topOf(row: Element): number {
  return row.getBoundingClientRect().top
}

function mostFrequent(numbers: readonly number[]): number {
  const counts = new Map<number, number>()
  for (const one of numbers) counts.set(one, (counts.get(one) ?? 0) + 1)
  const [most = 0] = [...counts].sort(([, a], [, b]) => b - a)[0] ?? []
  return most
}
