import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { GuestRequest } from '../records'
import type { ClosedVenue } from './useClosedVenue'

/** What guests ask of the waiters beside food. */
export function useGuestRequests({ quietly }: ClosedVenue) {
  const reading = useLiveAnswer(
    () => apiCall<readonly GuestRequest[]>('/guest-requests', { silentBackground: true }),
    { follows: ['request.changed'], failing: quietly },
  )
  const requests = computed(() => reading.answer.value ?? [])

  async function markRequestDone({ id }: GuestRequest) {
    const before = requests.value
    reading.show(before.filter((other) => other.id !== id))
    try {
      await apiCall(`/guest-requests/${id}/done`, { method: 'PATCH' })
    } catch {
      // It comes back into the list, which says enough. Without a network no answer would bring it.
      reading.show(before)
      await reading.load()
    }
  }

  return { reading, requests, markRequestDone }
}
