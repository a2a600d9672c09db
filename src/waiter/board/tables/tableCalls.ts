import { apiCall } from '@/core/api/client'

/** Where a party sits already, its session is the one opened. */
export function openSession(tableId: string) {
  return apiCall<{ id: string }>('/sessions/open', { method: 'POST', body: { tableId } })
}

/** The guests at a booked table are the ones who booked it. */
export function confirmPresence(sessionId: string) {
  return apiCall(`/reservations/${sessionId}/confirm-presence`, { method: 'POST' })
}

/** Somebody is with the guests: nothing at the table waits for a waiter any more. */
export function acknowledge(sessionId: string, options: { silentBackground?: boolean } = {}) {
  return apiCall(`/sessions/${sessionId}/ack`, { method: 'PATCH', ...options })
}

export function markClean(sessionIds: readonly string[]) {
  return sessionIds.length === 1
    ? apiCall(`/sessions/${sessionIds[0]}/clean`, { method: 'PATCH' })
    : apiCall('/sessions/clean-many', { method: 'PATCH', body: { sessionIds } })
}
