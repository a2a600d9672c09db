/**
 * Pushes a wide chart sideways until this column stands in the middle: a phone has room for half a
 * day, and the best hours are what people came for.
 */
export function centreColumn(frame: HTMLElement | null, column: number) {
  const row = frame?.querySelector('tbody tr')
  const cell = row?.querySelectorAll('td')[column]
  if (!frame || !cell) return
  // The names of the rows stay in sight and take room from the columns.
  const names = row?.querySelector('th')?.offsetWidth ?? 0
  frame.scrollLeft = cell.offsetLeft + (cell.offsetWidth - frame.clientWidth - names) / 2
}
