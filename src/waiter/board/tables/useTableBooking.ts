import { ref, shallowRef, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { Reservation, TableState, TableStatus } from '@/floor/records'

const maybeBooked: readonly TableStatus[] = ['reserved', 'soon', 'pending']

/** The booking for which a table is kept. */
export function useTableBooking(table: Readonly<Ref<TableState | undefined>>) {
  const auth = useAuthStore()
  const booking = shallowRef<Reservation>()
  /** Until it is found, nobody should seat others there. */
  const searching = ref(false)

  function forget() {
    booking.value = undefined
    searching.value = false
  }

  async function findBooking() {
    const asked = table.value
    if (!asked || !maybeBooked.includes(asked.status)) return forget()
    // A booking at half past midnight stands in the next day's list.
    const date = venueDay(asked.bookingStartAt ?? Date.now(), venueTimeZone(auth.venueTimezone))
    searching.value = true
    const ofDay = await apiCall<Reservation[]>('/reservations/day', { query: { date } }).catch(
      () => undefined,
    )
    // Meanwhile the waiter may look at another table, or this one has changed.
    if (table.value !== asked) return
    if (ofDay) booking.value = nearestBooking(ofDay, asked)
    searching.value = false
  }

  return { booking, searching, findBooking, forget }
}

function nearestBooking(reservations: readonly Reservation[], { id }: TableState) {
  return reservations
    .filter(({ seatable, tableIds }) => seatable && tableIds.includes(id))
    .sort((a, b) => timeFromNow(a) - timeFromNow(b))[0]
}

function timeFromNow({ startAt }: Reservation): number {
  return Math.abs(Date.parse(startAt) - Date.now())
}
