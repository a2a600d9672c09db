/**
 * Pushes a wide chart sideways to its first column with something in it: a phone has room for half a
 * day, and few venues have anything to show before noon.
 */
export function showFirstColumn(frame: HTMLElement | null, isFilled: (column: number) => boolean) {
  const row = frame?.querySelector('tbody tr')
  const cells = [...(row?.querySelectorAll('td') ?? [])]
  const first = cells.find((_, column) => isFilled(column))
  const names = row?.querySelector('th')?.offsetWidth ?? 0
  if (frame && first) frame.scrollLeft = first.offsetLeft - names
}
