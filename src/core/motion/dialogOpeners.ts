import { followOverlays } from './overlayChanges'

/** Where the focus came from when it first went into each open dialog; null for nowhere. */
const openers = new Map<Element, HTMLElement | null>()

/**
 * Whoever works with the keyboard goes on where they were, once a dialog is closed: at the button that
 * opened it, or in the note in whose middle a message came.
 */
export function returnFromDialogs() {
  addEventListener('focusin', ({ target, relatedTarget: before }) => {
    const dialog = target instanceof Element && target.closest('.v-dialog')
    if (!dialog || openers.has(dialog)) return
    openers.set(dialog, before instanceof HTMLElement ? stayingPlace(before) : null)
  })
  followOverlays(() => {
    for (const [dialog, opener] of openers) {
      const isOpen = dialog.isConnected && dialog.matches('.v-overlay--active')
      if (!isOpen) leave(dialog, opener)
    }
  })
}

/** A menu goes with the choice that was made in it, its button stays. */
function stayingPlace(place: HTMLElement): HTMLElement {
  const menu = place.closest('.v-menu')
  return (menu && document.querySelector<HTMLElement>(`[aria-controls="${menu.id}"]`)) ?? place
}

function leave(dialog: Element, opener: HTMLElement | null) {
  openers.delete(dialog)
  // One that was opened from within goes back to where this one was opened.
  for (const [next, place] of openers) if (dialog.contains(place)) openers.set(next, opener)
  const { activeElement } = document
  const isFree = !activeElement || activeElement === document.body || dialog.contains(activeElement)
  if (!isFree) return
  opener?.focus({ preventScroll: true })
  if (opener && document.activeElement === opener) return
  // A button may go with what it has done, such as that of an order once it is sent.
  const below = [...openers.keys()].at(-1)
  below?.querySelector<HTMLElement>('.v-overlay__content')?.focus({ preventScroll: true })
}
