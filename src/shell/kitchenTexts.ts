/** A service that still runs after the day was closed. */
export interface CarriedOpenItem {
  id: string
  name: string
  time: string | null
}

/** The server's list of such services; entries without a name are dropped. */
export function normalizeCarriedOpen(value: unknown): CarriedOpenItem[] {
  if (!Array.isArray(value)) return []
  return (value as unknown[]).flatMap((entry) => {
    const { id, name, time } = (entry ?? {}) as Record<string, unknown>
    const shownName = String(name ?? '').trim()
    if (!shownName) return []
    const shownTime = typeof time === 'string' && time ? time : null
    return [{ id: String(id ?? shownName), name: shownName, time: shownTime }]
  })
}
