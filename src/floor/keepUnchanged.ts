/**
 * A reloaded list in which every record that came back the same is the record of before, so that
 * only what changed is drawn anew. A list without any change is the list of before itself.
 */
export function keepUnchanged<Entry extends { id: string }>(
  before: readonly Entry[] | undefined,
  reloaded: readonly Entry[],
): readonly Entry[] {
  const known = new Map(before?.map((entry) => [entry.id, entry]))
  const kept = reloaded.map((entry) => {
    const old = known.get(entry.id)
    return old && (old === entry || JSON.stringify(old) === JSON.stringify(entry)) ? old : entry
  })
  const same = before?.length === kept.length && before.every((entry, at) => entry === kept[at])
  return same ? before : kept
}
