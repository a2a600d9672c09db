import { ref } from 'vue'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels, type Labels } from '@/core/i18n/labels'

/** What a dialog saves: whether it is on its way, and why it wasn't done. */
export function useSaving(textOf: (labels: Labels, failure: unknown) => string = errorText) {
  const labels = useLabels()
  const saving = ref(false)
  const error = ref('')
  /**
   * Nobody knows whether the last save arrived. What creates something must stay as it is until it
   * was sent again: corrected, it would stand there twice.
   */
  const unanswered = ref(false)

  /** A dialog that opens has tried nothing yet. */
  function begin() {
    error.value = ''
    unanswered.value = false
  }

  /** Whether it is done. */
  async function save(action: () => Promise<unknown>): Promise<boolean> {
    saving.value = true
    error.value = ''
    try {
      await action()
      unanswered.value = false
      return true
    } catch (failure) {
      unanswered.value = outcomeUnknown(failure)
      error.value = textOf(labels, failure)
      return false
    } finally {
      saving.value = false
    }
  }

  return { saving, error, unanswered, begin, save }
}
