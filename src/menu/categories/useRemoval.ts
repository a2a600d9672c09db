/*
 * Keeps one thing waiting for deletion: ask sets it, confirm removes it, and the question counts
 * as open as long as target isn't null.
 */
import { computed, shallowRef, type Ref } from 'vue'
import { useSaving } from '@/components/editing/useSaving'

export interface Removal<Target> {
  target: Readonly<Ref<Target | null>>
  asking: Ref<boolean>
  saving: Readonly<Ref<boolean>>
  /** Why it is still there. */
  error: Ref<string>
  ask(target: Target): void
  confirm(): Promise<void>
}

/** Something that is to be deleted, from the question until it is gone. */
export function useRemoval<Target>(remove: (target: Target) => Promise<unknown>): Removal<Target> {
  const { saving, error, save } = useSaving()
  // Shallow, so remove gets the very object that ask was given, not a reactive proxy.
  const target = shallowRef<Target | null>(null)

  const asking = computed({
    get: () => target.value !== null,
    set: (open) => {
      if (!open && !saving.value) target.value = null
    },
  })

  function ask(wanted: Target) {
    if (saving.value) return
    error.value = ''
    target.value = wanted
  }

  async function confirm() {
    const wanted = target.value
    // If the save doesn't succeed, target stays, and the question remains open for another try.
    if (wanted !== null && (await save(() => remove(wanted)))) target.value = null
  }

  return { target, asking, saving, error, ask, confirm }
}
