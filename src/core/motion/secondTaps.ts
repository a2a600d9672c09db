/** Longer (ms) than a finger's second tap takes. */
const secondTap = 500
/** A finger that means the same thing twice hits nearly the same place (px). */
const sameSpot = 16

/** A dialog or menu, or the page below them; bars stay while pages come and go. */
const surfaces = '.v-overlay__content, main > :not(#frame-bars)'
const surfaceOf = (target: Element) => target.closest(surfaces) ?? document.body

/**
 * An impatient second tap is meant for what the first one hit. When a dialog, a menu or the next page
 * has come under the finger meanwhile, or has left there, the tap chooses nothing in what lies there
 * now. Only whoever goes back twice means it.
 */
export function holdSecondTaps() {
  let first = { surface: document.body as Element, x: 0, y: 0, at: -Infinity }
  // Whoever holds a mouse sees what lies under it.
  let byMouse = false
  addEventListener('pointerdown', ({ pointerType }) => (byMouse = pointerType === 'mouse'), {
    capture: true,
  })
  addEventListener(
    'click',
    (event) => {
      const { target, clientX: x, clientY: y, detail } = event
      // A key presses what has the focus, wherever that is.
      if (!detail || byMouse || !(target instanceof Element)) return
      const surface = surfaceOf(target)
      const at = performance.now()
      const isSecond = at - first.at < secondTap && Math.hypot(x - first.x, y - first.y) < sameSpot
      if (isSecond && surface !== first.surface && !target.closest('[data-back-arrow]')) {
        event.preventDefault()
        event.stopImmediatePropagation()
      } else {
        first = { surface, x, y, at }
      }
    },
    { capture: true },
  )
}
