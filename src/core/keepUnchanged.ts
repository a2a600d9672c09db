/**
 * A reloaded answer in which everything that came back the same is what stood there before, so that
 * only what changed is drawn anew. Records of a list are told by their ids, wherever they stand now.
 * An answer without any change is the one of before itself.
 */
export function keepUnchanged<Answer>(before: Answer | undefined, reloaded: Answer): Answer {
  return kept(before, reloaded) as Answer
}

/** Whether both hold the same, however often they were made. */
export function isAlike(one: unknown, other: unknown): boolean {
  return one === other || (isHolder(one) && kept(one, other) === one)
}

type Fields = Record<string, unknown>

/** Much quicker than to compare both as texts, which counts when hundreds of records come at once. */
function kept(before: unknown, now: unknown): unknown {
  if (before === now || !isHolder(before) || !isHolder(now)) return now
  if (Array.isArray(now)) return Array.isArray(before) ? keptRows(before, now) : now
  if (Array.isArray(before)) return now
  const names = Object.keys(now)
  const fields: Fields = {}
  let same = names.length === Object.keys(before).length
  let some = false
  for (const name of names) {
    const field = kept(before[name], now[name])
    fields[name] = field
    if (field !== before[name] || !(name in before)) same = false
    some ||= field !== now[name]
  }
  return same ? before : some ? fields : now
}

function keptRows(before: readonly unknown[], now: readonly unknown[]): unknown {
  const known = new Map(before.map((row, place) => [idOf(row) ?? place, row]))
  // What several rows bear, such as the party that they belong to, tells none of them.
  const hasIds = known.size === before.length
  const rows = now.map((row, place) =>
    keptRow(hasIds ? known.get(idOf(row) ?? place) : before[place], row),
  )
  return rows.length === before.length && rows.every((row, place) => row === before[place])
    ? before
    : rows
}

/** Rows of a reply, with what is kept in their place. */
const keptFor = new WeakMap<object, unknown>()

/**
 * The reader beside the page brings a row that hasn't changed as the very one of the last time: it was
 * compared then.
 */
function keptRow(before: unknown, now: unknown): unknown {
  if (!isHolder(now)) return now
  if (before && keptFor.get(now) === before) return before
  const row = kept(before, now)
  if (row !== now) keptFor.set(now, row)
  return row
}

function isHolder(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null
}

/** An id is a text; a row without one is known by its place. */
function idOf(row: unknown): string | undefined {
  if (!isHolder(row)) return undefined
  const id = row.id ?? row.sessionId
  return typeof id === 'string' ? id : undefined
}
