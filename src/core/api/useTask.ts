import { ref } from 'vue'
import { useLabels, type Labels } from '../i18n/labels'
import { outcomeUnknown } from './errors'
import { errorText } from './errorText'

/** Something people have done by a tap: whether it runs, and why it didn't come about. */
export function useTask(textOf: (labels: Labels, failure: unknown) => string = errorText) {
  const labels = useLabels()
  const running = ref(false)
  const error = ref('')
  /**
   * Nobody knows whether the last try arrived. What creates something must stay as it is until it
   * was sent again: corrected, it would stand there twice.
   */
  const unanswered = ref(false)

  /** A dialog that opens has tried nothing yet. */
  function begin() {
    error.value = ''
    unanswered.value = false
  }

  /** Whether it is done. A second tap while it runs does nothing. */
  async function run(work: () => Promise<unknown>): Promise<boolean> {
    if (running.value) return false
    running.value = true
    error.value = ''
    try {
      await work()
      unanswered.value = false
      return true
    } catch (failure) {
      unanswered.value = outcomeUnknown(failure)
      error.value = textOf(labels, failure)
      return false
    } finally {
      running.value = false
    }
  }

  return { running, error, unanswered, begin, run }
}
