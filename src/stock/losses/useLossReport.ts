import { ref, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { WriteoffReport } from './records'

/**
 * What the venue has lost in the last so many days, for those who run it. It is read whenever they
 * turn to it; from then on it is printed with the history.
 */
export function useLossReport(manages: () => boolean, isShown: () => boolean) {
  const days = ref(30)
  let isWanted = false
  const { answer, loading, failure, load } = useLiveAnswer(
    async (asked) =>
      isWanted && manages()
        ? apiCall<WriteoffReport>('/writeoffs/report', { query: { days: asked } })
        : undefined,
    { chosen: days, follows: ['writeoff.created'] },
  )
  watch(isShown, (shown) => {
    isWanted ||= shown
    if (shown) void load()
  })
  return { days, report: answer, loading, error: failure, load }
}
