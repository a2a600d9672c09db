import { computed, shallowRef } from 'vue'
import { sameEditValue } from './editValue'

/**
 * What somebody changed in a list and hasn't saved, kept beside the list, so that a live reload
 * takes nothing away: the value to show is the pending one, else the stored one. Null is a value too.
 */
export function usePendingEdits<Fields extends object>() {
  const changes = shallowRef<ReadonlyMap<string, Partial<Fields>>>(new Map())

  function change(id: string, fields: Partial<Fields>) {
    changes.value = new Map(changes.value).set(id, { ...changes.value.get(id), ...fields })
  }

  /** The stored record as it will be once everything is saved. */
  function withEdits<Stored extends Partial<Fields> & { id: string }>(stored: Stored): Stored {
    const fields = changes.value.get(stored.id)
    return fields ? { ...stored, ...fields } : stored
  }

  /** Drops one change, or only some of its fields. */
  function drop(id: string, fields?: readonly (keyof Fields)[]) {
    const kept: Partial<Fields> = { ...changes.value.get(id) }
    for (const field of fields ?? (Object.keys(kept) as (keyof Fields)[])) delete kept[field]
    const next = new Map(changes.value)
    if (Object.keys(kept).length) next.set(id, kept)
    else next.delete(id)
    changes.value = next
  }

  /** After a save: drops what was sent, and keeps what somebody has typed over it since. */
  function settle(sent: ReadonlyMap<string, Partial<Fields>>) {
    for (const [id, fields] of sent) {
      const now = changes.value.get(id)
      const saved = (Object.keys(fields) as (keyof Fields)[]).filter(
        (field) => now && field in now && sameEditValue(now[field], fields[field]),
      )
      if (saved.length) drop(id, saved)
    }
  }

  function clear() {
    changes.value = new Map()
  }

  return {
    /** By the records' ids; replaced with every change, so that it can be sent as it is. */
    changes,
    count: computed(() => changes.value.size),
    change,
    withEdits,
    drop,
    settle,
    clear,
  }
}
