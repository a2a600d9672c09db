/*
 * Loads the figures at once, every minute and on live events, always through the same `load`.
 */
import { ref, shallowRef } from 'vue'
import { answerOrder } from '@/core/api/answerOrder'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import type { LiveStats } from './records'

/** Today's figures, current while the page is open. Without an answer the last ones stay. */
export function useLiveFigures() {
  const labels = useLabels()
  const figures = shallowRef<LiveStats>()
  const error = ref('')
  const nextAnswer = answerOrder()

  async function load() {
    // Taken before the call goes out, so that when loads overlap, an older reply or failure
    // changes nothing.
    const isNewest = nextAnswer()
    try {
      const reply = await apiCall<LiveStats>('/stats/live')
      if (!isNewest()) return
      figures.value = reply
      error.value = ''
    } catch (failure) {
      if (isNewest()) error.value = errorText(labels, failure)
    }
  }

  void load()
  repeatEvery(60_000, load)
  // 'reconnected' is listed because events may have been missed while the connection was down.
  onLive(['order.changed', 'session.changed', 'writeoff.created', 'reconnected'], load)

  return { figures, error }
}
