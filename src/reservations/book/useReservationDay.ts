import { ref, shallowRef, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { keepUnchanged } from '@/floor/keepUnchanged'
import type { Reservation } from '@/floor/records'

/** The bookings of the day. */
export function useReservationDay(day: Readonly<Ref<string>>) {
  const bookings = shallowRef<readonly Reservation[]>([])
  const loading = ref(false)
  /** Why there are none to show. */
  const failure = shallowRef<unknown>()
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
      failure.value = undefined
    } catch (error) {
      if (heldDay === date) return
      bookings.value = []
      heldDay = ''
      failure.value = error
    }
  }

  return { bookings, loading, failure, loadReservationDay }
}
