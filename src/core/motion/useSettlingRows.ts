import { onWindowEvent } from '../onWindowEvent'

/** A finger that was on its way when the rows moved is down by now (ms). */
const settling = 500

/** Later than this (ms) after a tap the rows move for another reason. */
const answering = 1000

/**
 * Rows that a colleague's or a guest's change has moved take no tap for a moment: the one that has
 * come under the finger is another guest's dish. Whoever has moved them by a tap of their own knows
 * where they went.
 */
export function useSettlingRows(list: () => Element | null) {
  /** What people here last touched or typed into. */
  let touched: { place: Node; at: number } | undefined
  function noteHand({ target }: Event) {
    if (target instanceof Node) touched = { place: target, at: performance.now() }
  }
  onWindowEvent('click', noteHand, { capture: true })
  onWindowEvent('input', noteHand, { capture: true })

  /** Somebody here has just done with a row, or has asked for others outside of the list. */
  function isWantedHere(): boolean {
    if (!touched || performance.now() - touched.at > answering) return false
    const { place } = touched
    if (place.isConnected && list()?.contains(place)) return false
    touched = undefined
    return true
  }

  return function settle(rows: readonly HTMLElement[]) {
    if (isWantedHere()) return
    for (const { style } of rows) style.pointerEvents = 'none'
    setTimeout(() => {
      for (const { style } of rows) style.pointerEvents = ''
    }, settling)
  }
}
