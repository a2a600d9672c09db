import { computed, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { Reservation } from '@/floor/records'

/** The bookings of the day. */
export function useReservationDay(day: Readonly<Ref<string>>) {
  /** What staff did on the list and was refused. */
  const failing = useBoardFailure()
  const unread = useBoardFailure()
  const { answer, loading, load } = useLiveAnswer(
    async () => {
      const date = day.value
      const query = { date }
      return {
        date,
        found: date ? await apiCall<Reservation[]>('/reservations/day', { query }) : [],
      }
    },
    {
      failing: {
        ...unread,
        // What is known of another day is nothing to refresh.
        failToLoad: (error, question) => unread.failToLoad(error, question, isRead.value),
        loaded(question) {
          unread.loaded(question)
          failing.loaded(question)
        },
      },
    },
  )

  /** Bookings of this day are known, or that there are none. */
  const isRead = computed(() => answer.value?.date === day.value)

  return {
    isRead,
    /** Until another day is read, those of the day before stay in sight. */
    bookings: computed(() => ((loading.value || isRead.value) && answer.value?.found) || []),
    loading,
    /** Why there are none to show; empty while the page's bar says that nobody answers. */
    loadFailure: unread.failure,
    failing,
    loadReservationDay: load,
  }
}
