/**
 * What people press in passing, and why something failed, which has to be read whole. A whole row that
 * opens something isn't among them: beside a floating button there is enough of it left.
 */
const controls =
  '.v-btn, .v-field, .v-selection-control, .v-chip[role="button"], .bare-field, input, textarea, select, ' +
  '.number-field__step, .row-button, .row-switch, [role="switch"], .failure, .qty-stepper, ' +
  '.ticket__done, .ticket__toggle, .made-button, .batch__toggle, .stool, .map-table'

/** In px: anything higher holds several. */
const highestRow = 120

/** What a floating widget would cover. */
export interface Covered {
  area: DOMRectReadOnly
  /** Else it is only read: words and figures. */
  isControl: boolean
}

/** What lies beneath a widget that floats over the page, in this area of the screen: controls first. */
export function liesBeneath(widget: HTMLElement, area: DOMRectReadOnly): Covered | null {
  const places = [0.04, 0.35, 0.65, 0.96]
  let told: Covered | null = null
  // Out of the way for the moment: to name all elements at a point takes a long page seven times as long.
  widget.style.visibility = 'hidden'
  try {
    for (const across of places) {
      for (const down of places) {
        const x = area.left + across * area.width
        const y = area.top + down * area.height
        const element = document.elementFromPoint(x, y)
        const control = element?.closest(controls)
        if (control) return { area: control.getBoundingClientRect(), isControl: true }
        told ??= element && whatIsTold(element, area)
      }
    }
  } finally {
    widget.style.visibility = ''
  }
  return told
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
