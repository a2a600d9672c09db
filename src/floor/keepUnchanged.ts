/**
 * A reloaded list in which every record that came back the same is the record of before, so that
 * only what changed is drawn anew.
 */
export function keepUnchanged<Entry extends { id: string }>(
  before: readonly Entry[] | undefined,
  reloaded: readonly Entry[],
): readonly Entry[] {
  const known = new Map(before?.map((entry) => [entry.id, entry]))
  return reloaded.map((entry) => {
    const old = known.get(entry.id)
    return old && (old === entry || JSON.stringify(old) === JSON.stringify(entry)) ? old : entry
  })
}
