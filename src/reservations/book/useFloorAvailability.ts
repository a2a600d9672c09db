import { computed, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { FloorAvailabilityRoom } from '../records'

/** Every room with the tables that are free at the moment. */
export function useFloorAvailability(moment: Readonly<Ref<string>>) {
  const { answer, loading, failure, load } = useLiveAnswer(async () => {
    const at = moment.value
    const query = { at }
    const path = '/reservations/floor-availability'
    return { at, found: at ? await apiCall<FloorAvailabilityRoom[]>(path, { query }) : [] }
  })

  const isRead = computed(() => answer.value?.at === moment.value)

  return {
    /** The venue has no room yet; without a chosen hour nobody was asked for them. */
    isBare: computed(() => isRead.value && !!moment.value && !answer.value?.found.length),
    /** Until another hour is read, the rooms stay as they were. */
    rooms: computed(() => ((loading.value || isRead.value) && answer.value?.found) || []),
    /** What is chosen wasn't read, and nobody is about to. */
    isUnread: computed(() => !!moment.value && !loading.value && !isRead.value),
    loading,
    /** Why there are none to show; empty while the page's bar says that nobody answers. */
    loadFailure: failure,
    loadFloorAvailability: load,
  }
}
