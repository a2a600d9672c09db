import { restPlace } from './restingPlaces'

/**
 * A line that comes above the page by itself, such as "no internet", pushes it down under a finger that
 * was aimed at the row before: for a moment the page takes no tap.
 */
export function restPushedPage() {
  const bars = document.getElementById('frame-bars')
  if (!bars?.parentElement) return
  let before = linesAbove()

  function look() {
    const now = linesAbove()
    if (now === before) return
    before = now
    // A page that is scrolled stays where it is, and so does what lies over it.
    const isHeld = scrollY > 0 && CSS.supports('overflow-anchor', 'auto')
    if (isHeld || document.querySelector('.v-overlay--active')) return
    const top = bars?.getBoundingClientRect().bottom ?? 0
    restPlace(new DOMRect(0, top, innerWidth, Math.max(0, innerHeight - top)))
  }

  new ResizeObserver(look).observe(bars)
  // The server's own line stands before the frame's.
  new MutationObserver(look).observe(bars.parentElement, { childList: true })
}

/** Without the bar of buttons, which comes and goes with the pages. */
function linesAbove(): number {
  const lines = document.querySelectorAll<HTMLElement>('#frame-lines, [data-server-reach]')
  return [...lines].reduce((height, { offsetHeight }) => height + offsetHeight, 0)
}
