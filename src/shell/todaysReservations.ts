/*
 * Counts the day's bookings that are not cancelled and hands the loader to lastKnown, which
 * provides the shared state and the function that fills it.
 */
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { reservationsOn, venueChannels } from '@/core/session/channels'
import { lastKnown } from '@/core/session/lastKnown'
import { venueBusinessDay } from '@/core/time/businessDay'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'

/** How many bookings the day has; null while unknown. */
export const { state: todaysReservations, load: countTodaysReservations } = lastKnown(async () => {
  if (!reservationsOn(venueChannels.value)) return null
  const zone = venueTimeZone(useAuthStore().venueTimezone)
  const date = (await venueBusinessDay()) ?? venueDay(new Date(), zone)
  const day = await apiCall<{ status: string }[]>('/reservations/day', {
    query: { date },
    silentHours: true,
  }).catch(() => null)
  // A failed request stays null, while an empty day gives 0. Three bookings with one cancelled
  // give 2.
  return day && day.filter(({ status }) => status !== 'cancelled').length
})
