import { onScopeDispose, shallowReactive } from 'vue'
import './freshRow.css'

/**
 * Marks what is new in a list since the last look, for as long as it takes to notice. Fresh rows
 * get the class `is-fresh`.
 */
export function useFreshIds<Id = string>(duration = 2000) {
  /** The fresh ids with the timers that end their freshness. */
  const fresh = shallowReactive(new Map<Id, ReturnType<typeof setTimeout>>())
  let seen: Set<Id> | undefined

  function mark(id: Id) {
    clearTimeout(fresh.get(id))
    fresh.set(
      id,
      setTimeout(() => fresh.delete(id), duration),
    )
  }

  /** Takes the list as it is now. On the first look, and on a silent one, nothing counts as new. */
  function note(ids: Iterable<Id>, silent = false) {
    const now = new Set(ids)
    if (seen && !silent) for (const id of now) if (!seen.has(id)) mark(id)
    seen = now
  }

  onScopeDispose(() => {
    for (const timer of fresh.values()) clearTimeout(timer)
  })

  return { note, isFresh: (id: Id) => fresh.has(id) }
}
