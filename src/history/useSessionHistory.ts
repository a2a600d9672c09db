import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { SessionHistory, SessionHistoryEvent } from './records'

/** What happened today, current while the page is open. */
export function useSessionHistory() {
  const {
    answer: report,
    loading,
    load,
    failure,
  } = useLiveAnswer(() => apiCall<SessionHistory>('/sessions/history'), {
    follows: ['order.changed', 'session.changed'],
  })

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

  return { report, loading, load, failure, sessions, eventsBySession, paidOnline }
}
