/*
 * Keeps the reservation rules of a venue, starting from the defaults below, and lets them be read
 * and changed. Both routes admit staff first and then check for the owner before touching the
 * settings.
 */
import type { ReservationSettings } from '../../src/reservations/records.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { checkOwner } from '../venue/access.ts'

export const reservationSettingsOf = stateOf((_venue: Venue): ReservationSettings => ({
  reservationDurationMin: 90,
  reservationTableGuaranteeMin: 10,
  reservationCleaningGapMin: 10,
  reservationHoldMin: 30,
  reservationFreeCancelHours: 3,
  reservationReminderHours: 24,
  epaperReservedAheadMin: 60,
  reservationsAuthorizedOnly: false,
  reservationNoShowFee: 0,
  reservationLastMinute: true,
  reservationLastMinuteWaitMin: 15,
  reservationLastMinuteGapMin: 45,
  reservationAllowPreorder: false,
  reservationPreorderPenaltyPct: 100,
}))

export const reservationSettingsEndpoints: Endpoint[] = [
  staff('GET', '/venue/reservation-settings', (call) => {
    checkOwner(call)
    return reservationSettingsOf(call.venue)
  }),

  staff<Partial<ReservationSettings>>('PATCH', '/venue/reservation-settings', (call) => {
    checkOwner(call)
    // Merges into the stored settings: a body with only a hold time changes that one value, and
    // the reply still carries the full set.
    return Object.assign(reservationSettingsOf(call.venue), call.body)
  }),
]
