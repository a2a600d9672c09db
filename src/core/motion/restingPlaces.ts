import { pageZoom } from '../look/pageZoom'

/** How long (ms) a place takes no tap after its row has left: longer than a finger's second tap takes. */
const rest = 500

/** What a list is made of, as screen readers hear it too. */
const row = '[role=listitem], li, tr, article, [data-row], .motion-list > *'

/** What leaves with all its lists has been closed; that moves none of them. */
const surroundings = 'main, .v-overlay__content, body'

/**
 * Lets the place rest from which a tap has made a row leave, at once or when the server answers. The
 * next row slides under the finger that made it, and an impatient second tap would do its work too.
 */
export function restLeftPlaces() {
  const moves = new MutationObserver((changes) => {
    const left = changes.some(({ removedNodes }) =>
      [...removedNodes].some((node) => tapped && node.contains(tapped.row)),
    )
    if (left && tapped) restPlace(tapped.place)
    if (left) forget()
  })
  let tapped: { row: Element; place: DOMRect } | undefined
  function forget() {
    tapped = undefined
    moves.disconnect()
  }

  addEventListener(
    'click',
    ({ target, detail }) => {
      forget()
      // A key presses what has the focus, wherever that is.
      const found = detail && target instanceof Element && target.closest(row)
      if (!found) return
      tapped = { row: found, place: found.getBoundingClientRect() }
      for (
        let one = found.parentElement;
        one && !one.matches(surroundings);
        one = one.parentElement
      )
        moves.observe(one, { childList: true })
    },
    { capture: true },
  )
  // Whoever scrolls aims anew.
  for (const type of ['wheel', 'touchmove']) addEventListener(type, forget, { passive: true })
}

/** Lets an area of the screen take no tap for a moment. */
export function restPlace({ left, top, width, height }: DOMRect) {
  const zoom = pageZoom()
  const cover = document.createElement('div')
  cover.className = 'resting-place'
  Object.assign(cover.style, {
    left: `${left / zoom}px`,
    top: `${top / zoom}px`,
    width: `${width / zoom}px`,
    height: `${height / zoom}px`,
  })
  document.body.append(cover)

  const awake = new AbortController()
  // Else an open dialog takes it for a tap beside itself, and closes.
  const swallow = (event: Event) => {
    if (event.target !== cover) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const type of ['pointerdown', 'mousedown', 'mouseup', 'click'])
    addEventListener(type, swallow, { capture: true, signal: awake.signal })
  setTimeout(() => {
    cover.remove()
    awake.abort()
  }, rest)
}
