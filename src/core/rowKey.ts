import { toRaw } from 'vue'

const keys = new WeakMap<object, number>()
let last = 0

/**
 * A key for the rows of a list whose records have no id. Their place won't do where they can be
 * removed: the next row would get the buttons of the one that has gone, and with them the second tap
 * of an impatient finger.
 */
export function rowKey(record: object): number {
  const raw = toRaw(record)
  const key = keys.get(raw) ?? ++last
  keys.set(raw, key)
  return key
}
