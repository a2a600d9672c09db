import { computed, type Ref } from 'vue'

/**
 * Why any of several things failed, for a screen that says so in one place. A text that is set there
 * is the `own` one; an empty text closes them all.
 */
export function joinFailures(own: Ref<string>, others: readonly Ref<string>[]) {
  const all = [own, ...others]
  return computed({
    get: () => all.find(({ value }) => value)?.value ?? '',
    set(text) {
      for (const other of others) other.value = ''
      own.value = text
    },
  })
}
