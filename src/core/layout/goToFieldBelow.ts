const typed =
  'input:not([type="checkbox"], [type="radio"], [role="combobox"], [readonly], :disabled)'

/**
 * Enter in a list of fields goes on to the next row, as in any table: whoever counts a shelf or sets a
 * hundred minimums needs no tap between them. Each list takes it as its `keydown` listener and has
 * `data-field-rows`; from the end of one it goes on to the next.
 */
export function goToFieldBelow({ target }: KeyboardEvent) {
  if (!(target instanceof HTMLInputElement) || !target.matches(typed)) return
  const own = target.getBoundingClientRect()
  const middle = own.left + own.width / 2
  const rows = [...document.querySelectorAll('[data-field-rows]')]
  const fields = rows.flatMap((list) => [...list.querySelectorAll<HTMLInputElement>(typed)])
  const next = fields.slice(fields.indexOf(target) + 1).find((field) => {
    const { left, right, top } = field.getBoundingClientRect()
    return top >= own.bottom && left <= middle && middle <= right
  })
  // What is typed next replaces what is there.
  if (!next) return target.select()
  next.focus({ preventScroll: true })
  next.select()
  keepInSight(next)
}

/** Bars lie above and below a list, and a keyboard maybe, too. */
function keepInSight(field: HTMLElement) {
  const { top, bottom } = field.getBoundingClientRect()
  const height = visualViewport?.height ?? innerHeight
  if (top < height * 0.25 || bottom > height * 0.75) field.scrollIntoView({ block: 'center' })
}
