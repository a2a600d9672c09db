import './findFlash.css'

const patience = 6000
const lookEvery = 150
const flashTime = 3000

/**
 * Brings a setting into view and makes it flash, as soon as its page has drawn it. False when it
 * isn't on the page: switched off in this venue, for instance.
 */
export async function flashFindTarget(key: string): Promise<boolean> {
  const deadline = Date.now() + patience
  while (Date.now() <= deadline) {
    const anchor = findAnchor(key)
    if (anchor?.offsetHeight) {
      flash(anchor)
      // A closed card that holds several settings opens.
      if (anchor.hasAttribute('data-find-group')) setTimeout(() => anchor.click(), 350)
      return true
    }
    await new Promise((wait) => setTimeout(wait, lookEvery))
  }
  return false
}

/** Pages on their way out, and the copies that animations make, hold the same anchors. */
function findAnchor(key: string): HTMLElement | null {
  const name = CSS.escape(key)
  const anchors = document.querySelectorAll<HTMLElement>(
    `[data-find="${name}"], [data-find-group~="${name}"]`,
  )
  return [...anchors].find((anchor) => !anchor.closest('[data-page="leaving"], [inert]')) ?? null
}

function flash(anchor: HTMLElement) {
  const flashes = new AbortController()
  keepInView(anchor, flashes.signal)
  anchor.classList.remove('find-flash')
  // Without a layout in between, a second flash wouldn't begin.
  void anchor.offsetWidth
  anchor.classList.add('find-flash')
  keepMarked(anchor, flashes.signal)
  setTimeout(() => {
    flashes.abort()
    anchor.classList.remove('find-flash')
  }, flashTime)
}

/** A tab that is chosen by the same link is drawn anew, with its own classes alone. */
function keepMarked(anchor: HTMLElement, until: AbortSignal) {
  const redrawn = new MutationObserver(() => {
    if (!anchor.classList.contains('find-flash')) anchor.classList.add('find-flash')
  })
  redrawn.observe(anchor, { attributeFilter: ['class'] })
  until.addEventListener('abort', () => redrawn.disconnect())
}

/** What still loads above would push it off the screen again. Whoever scrolls or taps goes their own way. */
function keepInView(anchor: HTMLElement, until: AbortSignal) {
  const show = () => {
    // Of what doesn't fit on the screen, its title is looked for.
    const block = anchor.offsetHeight > window.innerHeight / 2 ? 'start' : 'center'
    anchor.scrollIntoView({ behavior: 'smooth', block })
  }
  const growth = new ResizeObserver(show)
  growth.observe(document.body)
  const stop = () => growth.disconnect()
  until.addEventListener('abort', stop)
  for (const act of ['pointerdown', 'wheel', 'keydown']) {
    window.addEventListener(act, stop, { signal: until, passive: true })
  }
}
