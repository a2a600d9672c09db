import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { venueBusinessDay } from '@/core/time/businessDay'
import { addDays } from '@/core/time/days'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { Reservation } from '@/floor/records'

/** The bookings of the running service day, the cancelled ones too; null without an answer. */
export async function loadTodaysBookings(): Promise<Reservation[] | null> {
  return bookingsOf(await serviceDay())
}

/** Those of today and of the calendar's next day, by day: an evening goes on after midnight. */
export async function loadBookingsAround(): Promise<Map<string, Reservation[]> | null> {
  const first = await serviceDay()
  const second = addDays(first, 1)
  const [early, late] = await Promise.all([bookingsOf(first), bookingsOf(second)])
  return (
    early &&
    late &&
    new Map([
      [first, early],
      [second, late],
    ])
  )
}

async function serviceDay(): Promise<string> {
  const zone = venueTimeZone(useAuthStore().venueTimezone)
  return (await venueBusinessDay()) ?? venueDay(new Date(), zone)
}

function bookingsOf(date: string): Promise<Reservation[] | null> {
  return apiCall<Reservation[]>('/reservations/day', {
    query: { date },
    silentBackground: true,
  }).catch(() => null)
}
