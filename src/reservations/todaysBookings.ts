import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { venueBusinessDay } from '@/core/time/businessDay'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { Reservation } from '@/floor/records'

/** The bookings of the running service day, the cancelled ones too; null without an answer. */
export async function loadTodaysBookings(): Promise<Reservation[] | null> {
  const zone = venueTimeZone(useAuthStore().venueTimezone)
  const date = (await venueBusinessDay()) ?? venueDay(new Date(), zone)
  return apiCall<Reservation[]>('/reservations/day', {
    query: { date },
    silentHours: true,
  }).catch(() => null)
}
