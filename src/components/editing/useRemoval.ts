import { computed, ref, shallowRef, type Ref } from 'vue'
import type { errorText } from '@/core/api/errorText'
import { useTask } from '@/core/api/useTask'

export interface Removal<Target> {
  /** Still known while the question closes, which names it. */
  target: Readonly<Ref<Target | null>>
  asking: Ref<boolean>
  saving: Readonly<Ref<boolean>>
  /** Why it is still there. */
  error: Ref<string>
  ask(target: Target): void
  /** Whether it is gone. */
  confirm(): Promise<boolean>
}

/** Something that is to be deleted, from the question until it is gone. */
export function useRemoval<Target>(
  remove: (target: Target) => Promise<unknown>,
  textOf?: typeof errorText,
): Removal<Target> {
  const { running: saving, error, run: save } = useTask(textOf)
  const target = shallowRef<Target | null>(null)
  const isOpen = ref(false)

  const asking = computed({
    get: () => isOpen.value,
    // Nobody walks away from a deletion that is on its way.
    set: (open) => (isOpen.value = open || saving.value),
  })

  function ask(wanted: Target) {
    if (saving.value) return
    error.value = ''
    target.value = wanted
    isOpen.value = true
  }

  async function confirm() {
    const wanted = target.value
    const isGone = wanted !== null && (await save(() => remove(wanted)))
    if (isGone) isOpen.value = false
    return isGone
  }

  return { target, asking, saving, error, ask, confirm }
}
