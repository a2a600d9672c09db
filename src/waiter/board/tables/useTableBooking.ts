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

  /** A booking at half past midnight stands in the next day's list. */
  function readDay(moment: string | number) {
    const date = venueDay(moment, venueTimeZone(auth.venueTimezone))
    return apiCall<Reservation[]>('/reservations/day', { query: { date } })
  }

  /** As it stands by now, whatever has become of it. */
  async function readBooking({ id, startAt }: Reservation) {
    return (await readDay(startAt)).find((one) => one.id === id)
  }

  async function findBooking() {
    const asked = table.value
    if (!asked || !maybeBooked.includes(asked.status)) return forget()
    searching.value = true
    // Meanwhile the waiter may look at another table, or this one has changed.
    const isStillAsked = () => table.value === asked
    try {
      const ofDay = await readDay(asked.bookingStartAt ?? Date.now())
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

  return { booking, searching, isUnknown, findBooking, readBooking, forget }
}

function nearestBooking(reservations: readonly Reservation[], { id }: TableState) {
  return reservations
    .filter(({ seatable, tableIds }) => seatable && tableIds.includes(id))
    .sort((a, b) => timeFromNow(a) - timeFromNow(b))[0]
}

function timeFromNow({ startAt }: Reservation): number {
  return Math.abs(Date.parse(startAt) - Date.now())
}
