import { ref, shallowRef, type Ref } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import type { FloorAvailabilityRoom } from '../records'

/** Every room with the tables that are free at the moment. */
export function useFloorAvailability(moment: Readonly<Ref<string>>) {
  const rooms = shallowRef<readonly FloorAvailabilityRoom[]>([])
  const loading = ref(false)
  /** Why there are none to show. */
  const loadFailure = shallowRef<unknown>()
  let heldMoment = ''
  const nextAnswer = dropLateAnswers()

  async function loadFloorAvailability() {
    const at = moment.value
    if (!at) return
    const isNewest = nextAnswer()
    loading.value = true
    let failure: unknown
    const reply = await apiCall<FloorAvailabilityRoom[]>('/reservations/floor-availability', {
      query: { at },
    }).catch((error: unknown) => {
      failure = error
      // A moment ago the same hour looked like this.
      return at === heldMoment ? rooms.value : []
    })
    // Whoever taps on through the evening sees the hour they have come to.
    if (at !== moment.value || !isNewest()) return
    rooms.value = reply
    if (!failure) heldMoment = at
    loadFailure.value = failure
    loading.value = false
  }

  return { rooms, loading, loadFailure, loadFloorAvailability }
}
