import { shallowReactive } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'

/**
 * What the crew of a station has seen, by id, remembered on this device. The stations of one desk
 * share the stored record, so each changes only what it is about itself.
 */
export function createStationMemory<Value>(key: () => string) {
  const seen = shallowReactive(new Map<string, Value>())

  function stored(): Map<string, Value> {
    try {
      const record: unknown = JSON.parse(readStored(key()) ?? '{}')
      return new Map(Object.entries((record ?? {}) as Record<string, Value>))
    } catch {
      return new Map()
    }
  }

  function recall(isValid: (value: Value) => boolean) {
    for (const [id, value] of stored()) if (isValid(value)) seen.set(id, value)
  }

  /** Writes down what is known of these, and that nothing is known of them any more. */
  function save(ids: Iterable<string>) {
    const all = stored()
    for (const id of ids) {
      const value = seen.get(id)
      if (value === undefined) all.delete(id)
      else all.set(id, value)
    }
    writeStored(key(), JSON.stringify(Object.fromEntries(all)))
  }

  return { seen, recall, save }
}
