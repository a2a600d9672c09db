import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'

interface CouriersReady {
  present: boolean
  names: string[]
}

/** Who delivers today; nothing until that is known. */
export function useCouriersReady() {
  const { answer } = useLiveAnswer(
    () => apiCall<CouriersReady>('/takeout/couriers-ready', { silentBackground: true }),
    {
      follows: ['takeout.changed', 'presence.changed'],
      // News of one order says nothing about who is at work.
      ignores: (event: { sessionId?: string } | null) => !!event?.sessionId,
      debounce: 100,
    },
  )
  return answer
}
