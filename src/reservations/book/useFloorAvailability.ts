import { ref, shallowRef, type Ref } from 'vue'
import { answerOrder } from '@/core/api/answerOrder'
import { apiCall } from '@/core/api/client'
import type { FloorAvailabilityRoom } from '../records'

/** Every room with the tables that are free at the moment. */
export function useFloorAvailability(moment: Readonly<Ref<string>>) {
  const rooms = shallowRef<readonly FloorAvailabilityRoom[]>([])
  const loading = ref(false)
  const nextAnswer = answerOrder()

  async function loadFloorAvailability() {
    const at = moment.value
    if (!at) return
    const isNewest = nextAnswer()
    loading.value = true
    const reply = await apiCall<FloorAvailabilityRoom[]>('/reservations/floor-availability', {
      query: { at },
    }).catch(() => [])
    // Whoever taps on through the evening sees the hour they have come to.
    if (at !== moment.value || !isNewest()) return
    rooms.value = reply
    loading.value = false
  }

  return { rooms, loading, loadFloorAvailability }
}
