import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { LiveStats } from './records'

/** Today's figures, current while the page is open. Without an answer the last ones stay. */
export function useLiveFigures(every: number) {
  return useLiveAnswer(() => apiCall<LiveStats>('/stats/live'), {
    follows: ['order.changed', 'session.changed', 'writeoff.created'],
    every,
  })
}
