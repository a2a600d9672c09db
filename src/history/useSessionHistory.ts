import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { groupBy } from '@/core/groupBy'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { SessionHistory, SessionHistoryEvent } from './records'

/** What happened today, current while the page is open. */
export function useSessionHistory() {
  const {
    answer: report,
    loading,
    load,
    failure,
  } = useLiveAnswer(() => apiCall<SessionHistory>('/sessions/history', { recurring: true }), {
    follows: ['order.changed', 'session.changed'],
    debounce: 100,
  })

  const sessions = computed(
    () => new Map(report.value?.sessions.map((session) => [session.sessionId, session])),
  )
  /** A party to whom nothing new has happened keeps its list, and its card isn't drawn anew. */
  const eventsBySession = computed<Map<string, SessionHistoryEvent[]>>((before) => {
    const groups = groupBy(report.value?.events ?? [], ({ sessionId }) => sessionId)
    return new Map([...groups].map(([id, events]) => [id, keepUnchanged(before?.get(id), events)]))
  })
  const paidOnline = computed(() => {
    const payments = report.value?.events.filter(({ type }) => type === 'paid_online')
    return new Set(payments?.map(({ sessionId }) => sessionId))
  })

  return { report, loading, load, failure, sessions, eventsBySession, paidOnline }
}
