import { watch, type Ref } from 'vue'

/**
 * For answers that come after somebody has closed a dialog and begun anew in it: the returned function
 * notes this opening, and gives one that says whether it still lasts.
 */
export function sameOpening(open: Ref<boolean>): () => () => boolean {
  let changes = 0
  watch(open, () => changes++, { flush: 'sync' })
  return () => {
    const noted = changes
    return () => noted === changes
  }
}
