import { computed, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { SessionHistory, SessionHistoryEvent } from './records'

/** What happened today, current while the page is open. */
export function useSessionHistory() {
  const report = shallowRef<SessionHistory>()
  const loading = ref(false)
  const { failure, failToLoad, loaded } = useBoardFailure()
  const beginLoad = dropLateAnswers()

  const sessions = computed(
    () => new Map(report.value?.sessions.map((session) => [session.sessionId, session])),
  )
  const eventsBySession = computed(() => {
    const events = new Map<string, SessionHistoryEvent[]>()
    for (const event of report.value?.events ?? []) {
      const others = events.get(event.sessionId)
      if (others) others.push(event)
      else events.set(event.sessionId, [event])
    }
    return events
  })
  const paidOnline = computed(() => {
    const payments = report.value?.events.filter(({ type }) => type === 'paid_online')
    return new Set(payments?.map(({ sessionId }) => sessionId))
  })

  async function load(background = false) {
    const isSame = sameSession()
    const isCurrent = beginLoad()
    loading.value = true
    try {
      const reply = await apiCall<SessionHistory>('/sessions/history', {
        silentBackground: background,
      })
      if (!isSame() || !isCurrent()) return
      report.value = reply
      loaded()
    } catch (error) {
      if (isSame() && isCurrent()) failToLoad(error)
    } finally {
      loading.value = false
    }
  }

  onEachSession(() => {
    report.value = undefined
    return load()
  })
  onLive(['order.changed', 'session.changed', 'reconnected'], () => load(true))

  return { report, loading, load, failure, sessions, eventsBySession, paidOnline }
}
