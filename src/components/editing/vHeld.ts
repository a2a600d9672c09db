import type { Directive } from 'vue'

/** Where people were when their fields were held, and where they have been since. */
const places = new WeakMap<HTMLElement, { field: HTMLElement; since: Element | null }>()

/**
 * `v-held="saving"`: nobody changes a field while what it says is on its way, since that would be
 * lost. Whoever sent the form from within stands on its button meanwhile; if the fields are given
 * back, they go on where they were.
 */
export const vHeld: Directive<HTMLElement, boolean | undefined> = { mounted: hold, updated: hold }

function hold(fields: HTMLElement, { value: held = false }: { value: boolean | undefined }) {
  if (fields.inert === held) return
  const field = document.activeElement
  const isWithin = field instanceof HTMLElement && fields.contains(field)
  fields.inert = held
  if (!held) return void goOn(fields)
  if (!isWithin) return
  fields.closest('form')?.querySelector<HTMLElement>('[type="submit"]')?.focus()
  // Without such a button the browser takes the focus away, though not yet.
  const { activeElement } = document
  places.set(fields, { field, since: activeElement === field ? document.body : activeElement })
}

async function goOn(fields: HTMLElement) {
  const place = places.get(fields)
  places.delete(fields)
  // Once all is saved, a dialog closes a moment later.
  await new Promise((resolve) => setTimeout(resolve))
  const isLeaving = fields.closest('.v-overlay:not(.v-overlay--active)')
  if (place && !isLeaving && document.activeElement === place.since) {
    place.field.focus({ preventScroll: true })
  }
}
