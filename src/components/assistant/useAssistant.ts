import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'

/**
 * What an assistant is doing while its dialog is open, and why the last step failed. Every opening
 * begins anew; what was asked for in an earlier one then counts no more.
 */
export function useAssistant<Step extends string>(open: Ref<boolean>, begin: () => unknown) {
  const labels = useLabels()
  const running = shallowRef<readonly Step[]>([])
  const error = ref('')
  let opening = 0

  watch(
    open,
    (isOpen) => {
      if (!isOpen) return
      opening++
      running.value = []
      error.value = ''
      begin()
    },
    { immediate: true },
  )

  /**
   * The reply; nothing when the request failed, or when the dialog has been opened anew meanwhile.
   * What must happen all the same, such as telling what was saved, belongs into the request.
   */
  async function run<Reply>(step: Step, request: () => Promise<Reply>): Promise<Reply | undefined> {
    const mine = opening
    running.value = [...running.value, step]
    error.value = ''
    try {
      const reply = await request()
      return mine === opening ? reply : undefined
    } catch (failure) {
      if (mine === opening) error.value = errorText(labels, failure)
      return undefined
    } finally {
      if (mine === opening) running.value = without(running.value, step)
    }
  }

  return {
    error,
    run,
    isRunning: (step: Step) => running.value.includes(step),
    busy: computed(() => running.value.length > 0),
  }
}

/** Without one of them: the same step may run for several records. */
function without<Step>(steps: readonly Step[], step: Step): Step[] {
  const place = steps.indexOf(step)
  return steps.filter((_, index) => index !== place)
}
