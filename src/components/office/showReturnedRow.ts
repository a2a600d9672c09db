import './returnedRow.css'

/** How long the row shines (ms). */
const shines = 2100

/** Brings the record into view from whose form somebody comes back. */
export function showReturnedRow(id: string) {
  const place = () => document.querySelector(`[data-row="${CSS.escape(id)}"]`)
  place()?.scrollIntoView({ block: 'center' })
  // The rows on the way are drawn only now, and aren't all as high as was thought.
  setTimeout(() => {
    place()?.scrollIntoView({ block: 'center' })
    place()?.classList.add('returned-row')
    setTimeout(() => place()?.classList.remove('returned-row'), shines)
  }, 100)
}
