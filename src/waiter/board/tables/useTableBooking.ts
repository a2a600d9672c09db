import { ref, shallowRef, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { Reservation, TableState, TableStatus } from '@/floor/records'

const maybeBooked: readonly TableStatus[] = ['reserved', 'soon', 'pending']

/** The booking for which a table is kept. */
export function useTableBooking(
  table: Readonly<Ref<TableState | undefined>>,
  fail: (error: unknown) => void,
) {
  const auth = useAuthStore()
  const booking = shallowRef<Reservation>()
  /** Until it is found, nobody should seat others there. */
  const searching = ref(false)
  /** Whether anybody is expected couldn't be read. */
  const isUnknown = ref(false)

  function forget() {
    booking.value = undefined
    searching.value = false
    isUnknown.value = false
  }

  async function findBooking() {
    const asked = table.value
    if (!asked || !maybeBooked.includes(asked.status)) return forget()
    // A booking at half past midnight stands in the next day's list.
    const date = venueDay(asked.bookingStartAt ?? Date.now(), venueTimeZone(auth.venueTimezone))
    searching.value = true
    // Meanwhile the waiter may look at another table, or this one has changed.
    const isStillAsked = () => table.value === asked
    try {
      const ofDay = await apiCall<Reservation[]>('/reservations/day', { query: { date } })
      if (!isStillAsked()) return
      booking.value = nearestBooking(ofDay, asked)
      isUnknown.value = false
    } catch (error) {
      if (!isStillAsked()) return
      isUnknown.value = !booking.value
      fail(error)
    }
    searching.value = false
  }

  return { booking, searching, isUnknown, findBooking, forget }
}

function nearestBooking(reservations: readonly Reservation[], { id }: TableState) {
  return reservations
    .filter(({ seatable, tableIds }) => seatable && tableIds.includes(id))
    .sort((a, b) => timeFromNow(a) - timeFromNow(b))[0]
}

function timeFromNow({ startAt }: Reservation): number {
  return Math.abs(Date.parse(startAt) - Date.now())
}
