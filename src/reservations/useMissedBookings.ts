/*
 * Remembers the bookings around today and, after a reconnect, compares them with a fresh read to
 * send out the events that were missed. The memory is filled when a session starts and renewed
 * after live events, so that a reconnect doesn't announce again what was already heard.
 */
import type { LiveEventType } from '@/core/live/events'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, reservationsOn } from '@/core/session/channels'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { Reservation } from '@/floor/records'
import { loadBookingsAround } from './todaysBookings'

const bringsGuests = ['owner', 'manager', 'waiter', 'bar']
const settleFor = 1000

/**
 * Whatever happened to the day's bookings while this device was cut off happens now, as far as its
 * screens can tell: they hear the events that never reached them.
 */
export function useMissedBookings() {
  const auth = useAuthStore()
  /** By day. */
  let known: Map<string, Reservation[]> | null = null

  // Null stands for no comparison: the role isn't listed, the venue takes no reservations, the
  // read failed, or the session changed while waiting.
  async function read() {
    const isSameSession = sameSession()
    if (!bringsGuests.includes(auth.venueRole ?? '')) return null
    if (!reservationsOn(await loadVenueChannels())) return null
    const days = await loadBookingsAround()
    return isSameSession() ? days : null
  }

  async function note() {
    // A failed read keeps the old Map. `catchUp` recognises this by identity and sends nothing,
    // and the next reconnect can still compare with it.
    known = (await read()) ?? known
  }

  async function catchUp() {
    const before = known
    await note()
    if (!before || !known || before === known) return
    // Both days go into one index, so a booking that moved from one day to the other isn't taken
    // for a new one.
    const earlier = new Map([...before.values()].flat().map((booking) => [booking.id, booking]))
    for (const [day, bookings] of known) {
      // Of a day that wasn't read yet, nobody can say what is new.
      if (!before.has(day)) continue
      for (const booking of bookings) {
        const missed = missedEvent(booking, earlier.get(booking.id))
        if (missed) dispatchEvent(missed)
      }
    }
  }

  onEachSession(() => {
    // Emptied before the read, or a reconnect could compare one venue's bookings with another's.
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
  // Compared as text, so the same ids in the same order count as unchanged.
  const isMoved = before && `${before.tableIds}` !== `${booking.tableIds}`
  return isOn && isMoved ? eventOf('reservation.changed', booking) : null
}

function eventOf(type: LiveEventType, booking: Reservation): Event {
  const { id: reservationId, tableLabels, cancelledBy: by } = booking
  // Joined as "4 + 5", the form that `note` in the reservation marks splits again.
  const tableLabel = tableLabels.join(' + ')
  return new CustomEvent(`morenta:sse:${type}`, {
    detail: { ...booking, reservationId, tableLabel, by, kind: 'moved' },
  })
}
