/**
 * What people press in passing, and why something failed, which has to be read whole. A whole row that
 * opens something isn't among them: beside a floating button there is enough of it left.
 */
const controls =
  '.v-btn, .v-field, .v-selection-control, .v-chip[role="button"], .bare-field, input, textarea, select, ' +
  '.number-field__step, .row-button, .row-switch, [role="switch"], .failure'

/** Whether a widget that floats over the page would lie on a control, in this area of the screen. */
export function controlBeneath(widget: HTMLElement, { left, top, width, height }: DOMRectReadOnly) {
  const places = [0.04, 0.35, 0.65, 0.96]
  // Out of the way for the moment: to name all elements at a point takes a long page seven times as long.
  widget.style.visibility = 'hidden'
  const isCovering = places.some((across) =>
    places.some((down) =>
      document.elementFromPoint(left + across * width, top + down * height)?.closest(controls),
    ),
  )
  widget.style.visibility = ''
  return isCovering
}
