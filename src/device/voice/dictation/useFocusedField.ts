import { onMounted, onScopeDispose, ref, shallowRef } from 'vue'
import { isTextField, type TextField } from './textField'

const pickers = ['date', 'time', 'datetime-local', 'month', 'week']

/** The field that the finger was last in, and whether it is still there. */
export function useFocusedField() {
  const field = shallowRef<TextField | null>(null)
  const hasFocus = ref(false)

  function take(element: Element | null) {
    hasFocus.value = canBeSpokenTo(element)
    if (canBeSpokenTo(element)) field.value = element
  }

  const shown = new AbortController()
  onMounted(() => {
    take(document.activeElement)
    const { signal } = shown
    document.addEventListener('focusin', () => take(document.activeElement), { signal })
    // The focus passes through nothing on its way from one field to the next.
    const look = () => setTimeout(() => shown.signal.aborted || take(document.activeElement))
    document.addEventListener('focusout', look, { signal })
  })
  onScopeDispose(() => shown.abort())

  return { field, hasFocus }
}

/**
 * Lists and pickers open something instead of taking words, and a field with a microphone of its own
 * beside it says so by `data-own-microphone`.
 */
function canBeSpokenTo(element: Element | null): element is TextField {
  if (!isTextField(element) || pickers.includes(element.type)) return false
  // A list's box takes letters, too, but only to jump to an entry.
  if (element.closest('.v-select, [data-own-microphone]')) return false
  return !element.readOnly || 'kbReadonly' in element.dataset
}
