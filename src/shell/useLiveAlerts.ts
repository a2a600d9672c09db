import { onLive } from '@/core/live/onLive'
import { useReservationMarks, type ReservationEvent } from '@/reservations/reservationMarks'

/** What happens in the venue, for those who must hear of it whatever page they are on. */
export function useLiveAlerts() {
  const { note } = useReservationMarks()

  onLive<ReservationEvent>(['reservation.created', 'reservation.held'], (booking) =>
    note('new', booking),
  )
  onLive<ReservationEvent>('reservation.cancelled', (booking) => note('cancelled', booking))
  onLive<ReservationEvent & { kind?: string }>('reservation.changed', (booking) => {
    if (booking.kind === 'moved') note('moved', booking)
  })
}
