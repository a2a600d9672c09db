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
    reading.show(requests.value.filter((other) => other.id !== id))
    // One that couldn't be marked comes back into the list, which says enough.
    await apiCall(`/guest-requests/${id}/done`, { method: 'PATCH' }).catch(reading.load)
  }

  return { reading, requests, markRequestDone }
}
