import { ref } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels, type Labels } from '@/core/i18n/labels'

/** What a dialog saves: whether it is on its way, and why it wasn't done. */
export function useSaving(textOf: (labels: Labels, failure: unknown) => string = errorText) {
  const labels = useLabels()
  const saving = ref(false)
  const error = ref('')

  /** Whether it is done. */
  async function save(action: () => Promise<unknown>): Promise<boolean> {
    saving.value = true
    error.value = ''
    try {
      await action()
      return true
    } catch (failure) {
      error.value = textOf(labels, failure)
      return false
    } finally {
      saving.value = false
    }
  }

  return { saving, error, save }
}
