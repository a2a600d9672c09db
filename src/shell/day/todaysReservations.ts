/*
 * Counts today's bookings except cancelled ones; venues without reservations get null.
 */
import { reservationsOn, venueChannels } from '@/core/session/channels'
import { lastKnown } from '@/core/session/lastKnown'
import { loadTodaysBookings } from '@/reservations/todaysBookings'

/** How many bookings the day has; null while unknown. */
export const { state: todaysReservations, load: countTodaysReservations } = lastKnown(async () => {
  if (!reservationsOn(venueChannels.value)) return null
  const day = await loadTodaysBookings()
  // An empty list gives 0, a missing one stays null.
  return day && day.filter(({ status }) => status !== 'cancelled').length
})
