import { ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { WriteoffReport } from './records'

/** What the venue has lost in the last so many days, for those who run it. */
export function useLossReport(manages: () => boolean) {
  const days = ref(30)
  const { answer, loading, failure, load } = useLiveAnswer(
    async (asked) =>
      manages()
        ? apiCall<WriteoffReport>('/writeoffs/report', { query: { days: asked } })
        : undefined,
    { chosen: days, follows: ['writeoff.created'] },
  )
  return { days, report: answer, loading, error: failure, load }
}
