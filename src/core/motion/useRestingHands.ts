import { onScopeDispose } from 'vue'
import { onWindowEvent } from '../onWindowEvent'

/**
 * Does what moves the page, but only once nobody has touched it or moved the mouse for so long (ms):
 * no button may slip away from under a finger.
 */
export function useRestingHands(pause: number, work: () => void) {
  let busyAt = performance.now()
  let timer: ReturnType<typeof setTimeout> | undefined
  const note = () => (busyAt = performance.now())
  onWindowEvent('pointerdown', note, { capture: true, passive: true })
  onWindowEvent('pointermove', note, { capture: true, passive: true })
  onScopeDispose(() => clearTimeout(timer))

  return function whenHandsRest() {
    clearTimeout(timer)
    const wait = busyAt + pause - performance.now()
    if (wait > 0) timer = setTimeout(whenHandsRest, wait)
    else work()
  }
}
