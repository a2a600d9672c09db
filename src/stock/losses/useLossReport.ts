import { onScopeDispose, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onSessionReset } from '@/core/session/sessionReset'
import type { WriteoffReport } from './records'

/** What the venue has lost in the last so many days. */
export function useLossReport() {
  const labels = useLabels()
  const days = ref(30)
  const report = shallowRef<WriteoffReport>()
  const loading = ref(false)
  const error = ref('')
  const beginLoad = dropLateAnswers()

  async function load() {
    const asked = days.value
    const isNewest = beginLoad()
    loading.value = true
    error.value = ''
    try {
      const answer = await apiCall<WriteoffReport>('/writeoffs/report', { query: { days: asked } })
      if (isNewest()) report.value = answer
    } catch (failure) {
      if (isNewest()) error.value = errorText(labels, failure)
    }
    if (asked === days.value) loading.value = false
  }

  // Only those who run the venue see it, and its print would show it to whoever comes next.
  onScopeDispose(onSessionReset(() => (report.value = undefined)))

  return { days, report, loading, error, load }
}
