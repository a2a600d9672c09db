/**
 * Follows the finger that has gone down until it leaves the page. Another one, such as a palm that
 * rests on the tablet, neither moves what it drags nor drops it. The returned function lets go of it
 * sooner.
 */
export function followFinger(
  down: PointerEvent,
  onMove: (event: PointerEvent) => void,
  /** Not lifted means that the browser took the finger over, to scroll for instance. */
  onEnd: (lifted: boolean) => void,
): () => void {
  const end = new AbortController()

  function follow(event: PointerEvent) {
    if (event.pointerId !== down.pointerId) return
    if (event.type === 'pointermove') return onMove(event)
    end.abort()
    onEnd(event.type === 'pointerup')
  }

  for (const type of ['pointermove', 'pointerup', 'pointercancel'] as const) {
    addEventListener(type, follow, { signal: end.signal })
  }
  return () => end.abort()
}
