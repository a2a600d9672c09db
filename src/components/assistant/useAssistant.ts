import { computed, onBeforeMount, ref, shallowRef, watch, type Ref } from 'vue'
import { outcomeUnknown } from '@/core/api/errors'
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
  const unanswered = shallowRef<Step>()
  let opening = 0

  function start() {
    opening++
    running.value = []
    error.value = ''
    unanswered.value = undefined
    begin()
  }
  watch(open, (isOpen) => isOpen && start())
  // A dialog whose file comes when it is first wanted is open from the start.
  onBeforeMount(() => open.value && start())

  /**
   * The reply; nothing when the request failed, or when the dialog has been opened anew meanwhile.
   * What must happen all the same, such as telling what was saved, belongs into the request. A step
   * that runs is not begun again: a button that shows progress still hears the Enter key.
   */
  async function run<Reply>(step: Step, request: () => Promise<Reply>): Promise<Reply | undefined> {
    if (running.value.includes(step)) return undefined
    const mine = opening
    running.value = [...running.value, step]
    error.value = ''
    try {
      const reply = await request()
      if (mine !== opening) return undefined
      unanswered.value = undefined
      return reply
    } catch (failure) {
      if (mine !== opening) return undefined
      unanswered.value = outcomeUnknown(failure) ? step : undefined
      error.value = errorText(labels, failure)
      return undefined
    } finally {
      if (mine === opening) running.value = running.value.filter((one) => one !== step)
    }
  }

  return {
    error,
    run,
    isRunning: (step: Step) => running.value.includes(step),
    /** Whether the last step was this one, and nobody knows if it arrived. */
    isUnanswered: (step: Step) => unanswered.value === step,
    busy: computed(() => running.value.length > 0),
  }
}
