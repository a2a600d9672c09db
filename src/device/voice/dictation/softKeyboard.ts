import { isTextField, textFields, type TextField } from './textField'

const ownKeyboard = '.voice-mic, .voice-assistant, .voice-field, [data-kb-escape]'
/** The system's own pickers, and what nobody should say aloud. */
const keptTypes = ['password', 'date', 'time', 'datetime-local', 'month', 'week']

/** The input mode that each field had; null when it had none. */
const earlierModes = new WeakMap<TextField, string | null>()
let running: { isNative: boolean; listeners: AbortController; added: MutationObserver } | undefined

/**
 * Keeps the system keyboard closed over the fields that people speak into. The phone shell opens it
 * all the same unless a field is read-only.
 */
export function suppressSoftKeyboard({ native }: { native: boolean }): () => void {
  if (running) return releaseSoftKeyboard
  const listeners = new AbortController()
  const added = new MutationObserver((changes) => {
    for (const { addedNodes } of changes) {
      for (const node of addedNodes) if (node instanceof Element) textFields(node).forEach(suppress)
    }
  })
  running = { isNative: native, listeners, added }
  textFields(document.documentElement).forEach(suppress)
  added.observe(document.documentElement, { childList: true, subtree: true })
  const options = { capture: true, signal: listeners.signal }
  document.addEventListener('pointerdown', suppressPressed, options)
  document.addEventListener('focusin', suppressPressed, options)
  return releaseSoftKeyboard
}

/** Gives every field back as it was. */
export function releaseSoftKeyboard() {
  running?.listeners.abort()
  running?.added.disconnect()
  running = undefined
  for (const field of textFields(document.documentElement)) {
    if (!earlierModes.has(field)) continue
    free(field)
    earlierModes.delete(field)
    delete field.dataset.kbNumeric
  }
}

/** What a field takes, such as "decimal", whatever became of its keyboard. */
export function originalInputMode(field: TextField): string {
  return earlierModes.get(field) ?? (earlierModes.has(field) ? '' : field.inputMode)
}

/** Lets this one field open the keyboard. */
export function exemptFromSoftKeyboard(field: TextField) {
  field.dataset.kbEscape = ''
  free(field)
}

/** The frame around a field takes presses for it. */
function suppressPressed({ target }: Event) {
  if (!(target instanceof Element)) return
  const frame = isTextField(target) ? target : target.closest('.v-field, .v-input, .bare-field')
  if (frame) textFields(frame).forEach(suppress)
}

function suppress(field: TextField) {
  if (!running || keptTypes.includes(field.type) || field.closest(ownKeyboard)) return
  if (!earlierModes.has(field)) earlierModes.set(field, field.getAttribute('inputmode'))
  if (isNumeric(earlierModes.get(field))) field.dataset.kbNumeric = ''
  field.inputMode = 'none'
  if (running.isNative && !field.readOnly) {
    field.readOnly = true
    field.dataset.kbReadonly = ''
  }
}

function free(field: TextField) {
  const earlier = earlierModes.get(field)
  if (earlier) field.inputMode = earlier
  else field.removeAttribute('inputmode')
  if ('kbReadonly' in field.dataset) field.readOnly = false
  delete field.dataset.kbReadonly
}

export function isNumeric(mode: string | null | undefined): boolean {
  return mode === 'decimal' || mode === 'numeric'
}
