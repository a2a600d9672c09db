/** The field to which the finger, on its way down, is just bringing the focus. */
let newcomer: HTMLInputElement | null = null

function inputOf({ currentTarget }: Event): HTMLInputElement | null {
  if (currentTarget instanceof HTMLInputElement) return currentTarget
  return currentTarget instanceof HTMLElement ? currentTarget.querySelector('input') : null
}

/**
 * `v-on="tapToReplace"` for a field that holds a number, or for what surrounds it. Whoever comes to a
 * number writes another one: "150" typed at a 1 is no 1150. The next tap sets the cursor within it.
 */
export const tapToReplace = {
  mousedown(event: Event) {
    const input = inputOf(event)
    newcomer = input === document.activeElement ? null : input
  },
  click(event: Event) {
    const input = inputOf(event)
    const isNew = !!input && input === newcomer && input === document.activeElement
    newcomer = null
    // What was marked by hand on the way stays so.
    if (isNew && input.selectionStart === input.selectionEnd) input.select()
  },
}

/** The same for a field that has the focus from the start: `@focusin.once="selectNumber"`. */
export function selectNumber(event: Event) {
  inputOf(event)?.select()
}
