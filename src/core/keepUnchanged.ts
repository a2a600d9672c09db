/**
 * A reloaded list in which every record that came back the same is the record of before, so that
 * only what changed is drawn anew. A list without any change is the list of before itself.
 */
export function keepUnchanged<Entry extends { id: string } | { sessionId: string }>(
  before: readonly Entry[] | undefined,
  reloaded: readonly Entry[],
): readonly Entry[] {
  const known = new Map(before?.map((entry) => [idOf(entry), entry]))
  const kept = reloaded.map((entry) => {
    const old = known.get(idOf(entry))
    return old && alike(old, entry) ? old : entry
  })
  const same = before?.length === kept.length && before.every((entry, at) => entry === kept[at])
  return same ? before : kept
}

function idOf(entry: { id: string } | { sessionId: string }): string {
  return 'id' in entry ? entry.id : entry.sessionId
}

type Fields = Record<string, unknown>

/** Much quicker than to compare both as texts, which counts when hundreds of records come at once. */
function alike(one: unknown, other: unknown): boolean {
  if (one === other) return true
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false
  const names = Object.keys(one)
  return (
    names.length === Object.keys(other).length &&
    names.every((name) => alike((one as Fields)[name], (other as Fields)[name]))
  )
}
