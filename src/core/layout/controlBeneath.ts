/**
 * What people press in passing, and why something failed, which has to be read whole. A whole row that
 * opens something isn't among them: beside a floating button there is enough of it left.
 */
const controls =
  '.v-btn, .v-field, .v-selection-control, .v-chip[role="button"], .bare-field, input, textarea, select, ' +
  '.number-field__step, .row-button, .row-switch, [role="switch"], .failure'

/** Whether a widget that floats over the page would lie on a control, in this area of the screen. */
export function controlBeneath(widget: Element, { left, top, width, height }: DOMRectReadOnly) {
  const places = [0.04, 0.35, 0.65, 0.96]
  return places.some((across) =>
    places.some((down) => {
      const beneath = elementBeneath(widget, left + across * width, top + down * height)
      return !!beneath?.closest(controls)
    }),
  )
}

/** All elements at a point are asked for only below the widget itself: a long page takes long to say. */
function elementBeneath(widget: Element, x: number, y: number): Element | null | undefined {
  const topmost = document.elementFromPoint(x, y)
  if (!widget.contains(topmost)) return topmost
  return document.elementsFromPoint(x, y).find((element) => !widget.contains(element))
}
