import type { LiveEventType } from '@/core/live/events'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, reservationsOn } from '@/core/session/channels'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { Reservation } from '@/floor/records'
import { loadTodaysBookings } from './todaysBookings'

const bringsGuests = ['owner', 'manager', 'waiter', 'bar']
const settleFor = 1000

/**
 * Whatever happened to the day's bookings while this device was cut off happens now, as far as its
 * screens can tell: they hear the events that never reached them.
 */
export function useMissedBookings() {
  const auth = useAuthStore()
  let known: Map<string, Reservation> | null = null

  async function read(): Promise<Reservation[] | null> {
    const isSameSession = sameSession()
    if (!bringsGuests.includes(auth.venueRole ?? '')) return null
    if (!reservationsOn(await loadVenueChannels())) return null
    const day = await loadTodaysBookings()
    return isSameSession() ? day : null
  }

  async function note() {
    const day = await read()
    if (day) known = new Map(day.map((booking) => [booking.id, booking]))
  }

  async function catchUp() {
    const before = known
    await note()
    if (!before || !known || before === known) return
    for (const booking of known.values()) {
      const missed = missedEvent(booking, before.get(booking.id))
      if (missed) dispatchEvent(missed)
    }
  }

  onEachSession(() => {
    known = null
    void note()
  })
  onLive(['reservation.created', 'reservation.changed', 'reservation.cancelled'], note, {
    debounce: settleFor,
  })
  onLive('reconnected', catchUp)
}

function missedEvent(booking: Reservation, before: Reservation | undefined): Event | null {
  const wasOn = before && before.status !== 'cancelled'
  const isOn = booking.status === 'reserved' || booking.status === 'pending'
  if (!before && isOn) return eventOf('reservation.created', booking)
  if (wasOn && booking.status === 'cancelled') return eventOf('reservation.cancelled', booking)
  const isMoved = before && `${before.tableIds}` !== `${booking.tableIds}`
  return isOn && isMoved ? eventOf('reservation.changed', booking) : null
}

function eventOf(type: LiveEventType, booking: Reservation): Event {
  const { id: reservationId, tableLabels, cancelledBy: by } = booking
  const tableLabel = tableLabels.join(' + ')
  return new CustomEvent(`morenta:sse:${type}`, {
    detail: { ...booking, reservationId, tableLabel, by, kind: 'moved' },
  })
}
