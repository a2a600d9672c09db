import { ref, type Ref } from 'vue'

/** Longer than this nobody waits for what stands above (ms). */
const patience = 3000

/**
 * Ends when what stands above a page's content has come, or won't. Content that is shown before
 * would be pushed away under the finger.
 */
async function cameOrFailed(reading: Promise<unknown>) {
  const enough = new Promise((resolve) => setTimeout(resolve, patience))
  await Promise.race([reading, enough]).catch(() => undefined)
}

/** The same, for a page to follow. */
export function hasCome(reading: Promise<unknown>): Readonly<Ref<boolean>> {
  const isOver = ref(false)
  void cameOrFailed(reading).then(() => (isOver.value = true))
  return isOver
}
