import type { Reservation } from '@/floor/records'
import type { NoShowCharge } from './reservationTexts'

/**
 * Takes a step with a booking, once: asked for again after a lost answer, it is the same one. `isMade`
 * tells by the booking's status whether it was taken. Gives what became of the fee.
 */
export type BookingChange = (
  booking: Reservation,
  step: 'seat' | 'no-show' | 'undo-no-show' | 'cancel',
  isMade: (status?: Reservation['status']) => boolean,
) => Promise<NoShowCharge>
