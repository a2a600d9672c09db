/** Fields with one answer that is given anew, not corrected: what is chosen by its name, and numbers. */
const places = '.v-autocomplete--single, [data-replaced-on-tap]'

function fieldAt(target: EventTarget | null): HTMLInputElement | null {
  const place = target instanceof Element ? target.closest(places) : null
  if (!place || place instanceof HTMLInputElement) return place
  // A choice keeps its value in a hidden one.
  return place.querySelector<HTMLInputElement>('input:not([type="hidden"])')
}

/** Its choice is over, and the next tap begins another one, though the focus never left. */
function isChosen(field: HTMLInputElement | null) {
  return field?.ariaExpanded === 'false'
}

/**
 * Whoever comes to such a field writes another answer: "150" typed at a 1 is no 1150, and "żurek" typed
 * at a "Rosół" finds the żurek. The next tap sets the cursor within it.
 */
export function replaceOnTap() {
  let newcomer: HTMLInputElement | null = null
  document.addEventListener(
    'mousedown',
    ({ target }) => {
      const field = fieldAt(target)
      newcomer = field === document.activeElement && !isChosen(field) ? null : field
    },
    // Before the field itself takes the focus.
    true,
  )
  document.addEventListener(
    'click',
    ({ target }) => {
      const field = fieldAt(target)
      const isNew = !!field && field === newcomer
      newcomer = null
      if (!isNew) return
      if (field === document.activeElement) return selectAll(field)
      // Some fields take the focus only now. What a quick hand has typed by then isn't marked any more.
      const { value } = field
      setTimeout(
        () => field === document.activeElement && field.value === value && selectAll(field),
      )
    },
    true,
  )
}

/** What was marked by hand on the way stays so. */
function selectAll(field: HTMLInputElement) {
  if (field.selectionStart === field.selectionEnd) field.select()
}
