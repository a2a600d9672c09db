import { ref, shallowRef, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { Reservation } from '@/floor/records'

/** The bookings of the day. */
export function useReservationDay(day: Readonly<Ref<string>>) {
  const bookings = shallowRef<readonly Reservation[]>([])
  const loading = ref(false)
  /** Why there are none to show. */
  const loadFailure = shallowRef<unknown>()
  /** What staff did on the list and was refused. */
  const failing = useBoardFailure()
  let heldDay = ''
  let isStale = false
  let running: Promise<void> | undefined

  /** However often it is asked for while it runs, one more load follows, with the day of then. */
  function loadReservationDay(): Promise<void> {
    isStale = true
    running ??= load()
    return running
  }

  async function load() {
    loading.value = true
    while (isStale) {
      isStale = false
      await loadOnce(day.value)
    }
    loading.value = false
    running = undefined
  }

  async function loadOnce(date: string) {
    try {
      const reply = await apiCall<Reservation[]>('/reservations/day', { query: { date } })
      bookings.value = keepUnchanged(bookings.value, reply)
      heldDay = date
      loadFailure.value = undefined
      failing.loaded()
    } catch (error) {
      if (heldDay === date) return
      bookings.value = []
      heldDay = ''
      loadFailure.value = error
    }
  }

  return { bookings, loading, loadFailure, failing, loadReservationDay }
}
