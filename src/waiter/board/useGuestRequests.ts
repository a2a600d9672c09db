import { shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import type { GuestRequest } from '../records'
import type { ClosedVenue } from './useClosedVenue'

/** What guests ask of the waiters beside food. */
export function useGuestRequests({ inBackground }: ClosedVenue) {
  const requests = shallowRef<readonly GuestRequest[]>([])
  const beginLoad = dropLateAnswers()

  function loadRequests() {
    return inBackground(async () => {
      const isNewest = beginLoad()
      const reply = await apiCall<GuestRequest[]>('/guest-requests', { silentBackground: true })
      if (isNewest()) requests.value = reply
    })
  }
  onLive('request.changed', loadRequests)

  async function markRequestDone({ id }: GuestRequest) {
    beginLoad()()
    requests.value = requests.value.filter((other) => other.id !== id)
    try {
      await apiCall(`/guest-requests/${id}/done`, { method: 'PATCH' })
    } catch {
      // The request comes back into the list, which says enough.
      await loadRequests()
    }
  }

  return { requests, loadRequests, markRequestDone }
}
