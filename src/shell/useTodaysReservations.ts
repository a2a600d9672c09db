/*
 * Holds one count of the day's bookings for all callers. Nothing is fetched until a caller runs
 * load, which asks the server only if the venue takes reservations.
 */
import { ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { reservationsOn, venueChannels } from '@/core/session/channels'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import { useReservationMarks } from '@/device/reservationMarks'
import { venueDay, venueTimeZone } from '@/device/venueTime'

const reservations = ref<number | null>(null)
// Registered once for the module, so the count is emptied even when no component uses it.
onSessionReset(() => (reservations.value = null))

/** How many bookings the day has; null while unknown. */
export function useTodaysReservations() {
  const auth = useAuthStore()
  const { businessDay, newSinceEntry } = useReservationMarks()

  async function load() {
    const current = sameSession()
    const count = reservationsOn(venueChannels.value) ? await countBookings() : null
    // An answer for a session that has ended must not overwrite the emptied count.
    if (current()) reservations.value = count
  }

  async function countBookings(): Promise<number | null> {
    const date = (await businessDay()) ?? venueDay(new Date(), venueTimeZone(auth.venueTimezone))
    const day = await apiCall<{ status: string }[]>('/reservations/day', {
      query: { date },
      silentHours: true,
    }).catch(() => null)
    // Null means the request failed; a day with only cancelled bookings gives 0.
    return day && day.filter(({ status }) => status !== 'cancelled').length
  }

  return { reservations, newSinceEntry, load }
}
