/**
 * What people press in passing, and why something failed, which has to be read whole. A whole row that
 * opens something isn't among them: beside a floating button there is enough of it left.
 */
const controls =
  '.v-btn, .v-field, .v-selection-control, .v-chip[role="button"], .bare-field, input, textarea, select, ' +
  '.number-field__step, .row-button, .row-switch, [role="switch"], .failure, .text-error[role="alert"], .qty-stepper, ' +
  '.ticket__done, .ticket__toggle, .made-button, .batch__toggle, .stool, .map-table'

/** In px: anything higher holds several. */
const highestRow = 120

/** What a floating widget would cover. */
interface Covered {
  area: DOMRectReadOnly
  /** Else it is only read: words and figures. */
  isControl: boolean
}

/** What lies beneath a widget that floats over the page, in this area of the screen: controls first. */
export function liesBeneath(widget: HTMLElement, area: DOMRectReadOnly): Covered | null {
  // Out of the way for the moment: to name all elements at a point takes a long page seven times as long.
  widget.style.visibility = 'hidden'
  try {
    return controlWithin(area) ?? wordsWithin(area)
  } finally {
    widget.style.visibility = ''
  }
}

/** To ask what lies at a point takes longer than to measure all controls, so that it comes last. */
function controlWithin(area: DOMRectReadOnly): Covered | null {
  for (const control of document.querySelectorAll(controls)) {
    const place = control.getBoundingClientRect()
    if (!overlap(place, area)) continue
    // It may be out of sight, or lie beneath a dialog.
    const x = (Math.max(place.left, area.left) + Math.min(place.right, area.right)) / 2
    const y = (Math.max(place.top, area.top) + Math.min(place.bottom, area.bottom)) / 2
    if (control.contains(document.elementFromPoint(x, y))) return { area: place, isControl: true }
  }
  return null
}

function wordsWithin(area: DOMRectReadOnly): Covered | null {
  for (const across of [0.1, 0.9]) {
    for (const down of [0.1, 0.5, 0.9]) {
      const x = area.left + across * area.width
      const y = area.top + down * area.height
      const element = document.elementFromPoint(x, y)
      const told = element && whatIsTold(element, area)
      if (told) return told
    }
  }
  return null
}

/** What lies there may be as wide as the page, and the words in its row short, or covered by a button. */
function whatIsTold(element: Element, area: DOMRectReadOnly): Covered | null {
  const words = document.createRange()
  for (const node of wordsAround(element)) {
    words.selectNodeContents(node)
    const line = [...words.getClientRects()].find((one) => overlap(one, area))
    if (line) return { area: line, isControl: false }
  }
  return null
}

function wordsAround(element: Element): Iterable<Node> {
  let row: Element | null = null
  for (let one: Element | null = element; one && one.clientHeight < highestRow;) {
    row = one
    one = one.parentElement
  }
  if (!row) return [...element.childNodes].filter((node) => node instanceof Text)
  const texts = document.createTreeWalker(row, NodeFilter.SHOW_TEXT)
  const found: Node[] = []
  while (texts.nextNode()) found.push(texts.currentNode)
  return found
}

function overlap(one: DOMRectReadOnly, other: DOMRectReadOnly): boolean {
  return (
    one.left < other.right &&
    one.right > other.left &&
    one.top < other.bottom &&
    one.bottom > other.top
  )
}
