/** The browser's click comes this long after the finger has left at the latest (ms). */
const clickFollowsWithin = 700

/**
 * Keeps everything that follows from a press from the page: somebody who touches a lit-up tablet to
 * say "seen" must not press what lies beneath.
 */
export function swallowPress(press: PointerEvent | KeyboardEvent) {
  const over = new AbortController()
  const options = { capture: true, signal: over.signal }
  const swallow = (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  if (press instanceof KeyboardEvent) {
    swallow(press)
    // A key that is held down repeats itself.
    addEventListener('keydown', (event) => (event.repeat ? swallow(event) : over.abort()), options)
    addEventListener(
      'keyup',
      (event) => {
        swallow(event)
        over.abort()
      },
      options,
    )
    return
  }

  for (const type of ['mousedown', 'mouseup', 'click', 'contextmenu']) {
    addEventListener(type, swallow, options)
  }
  const end = () => setTimeout(() => over.abort(), clickFollowsWithin)
  addEventListener('pointerup', end, options)
  addEventListener('pointercancel', end, options)
  // What is pressed next is meant.
  addEventListener('pointerdown', () => over.abort(), options)
  addEventListener('keydown', () => over.abort(), options)
}
