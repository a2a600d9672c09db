/**
 * Lists travel from the reader to the page without what the page has already. A row that came the
 * time before, too, is the place where it stood then; any other comes whole, in an array of its own.
 */
type SentRow = number | [row: unknown]

/** For the reader: takes out of each reply what the last one from the same address had. */
export function rowSender() {
  const placesOf = new Map<string, Map<string, number>>()
  return (url: string, data: unknown) =>
    withLists(data, (list, name) => {
      const before = placesOf.get(url + name)
      const texts = list.map((row) => JSON.stringify(row))
      placesOf.set(url + name, new Map(texts.map((text, place) => [text, place])))
      return texts.map((text, place): SentRow => before?.get(text) ?? [list[place]])
    })
}

/** For the page: fills it in again, with the very records of the last reply. */
export function rowReceiver() {
  const rowsOf = new Map<string, readonly unknown[]>()
  return (url: string, data: unknown) =>
    withLists(data, (list, name) => {
      const before = rowsOf.get(url + name)
      const rows = (list as SentRow[]).map((row) =>
        typeof row === 'number' ? before?.[row] : row[0],
      )
      rowsOf.set(url + name, rows)
      return rows
    })
}

/** A reply can be a list, or hold some at any depth; those within a row travel with it. */
function withLists(
  data: unknown,
  change: (list: unknown[], name: string) => unknown[],
  name = '',
): unknown {
  if (Array.isArray(data)) return change(data, name)
  if (typeof data !== 'object' || !data) return data
  const fields = Object.entries(data).map(([field, value]) => [
    field,
    withLists(value, change, `${name} ${field}`),
  ])
  return Object.fromEntries(fields)
}
