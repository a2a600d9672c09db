/*
 * Holds each venue's reservation settings, which start from the defaults here and which owners can
 * read and change. Bookings and table statuses read them on each call, so a change counts from the
 * next one.
 */
import type { ReservationSettings } from '../../src/reservations/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'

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

/**
 * A change is laid over the kept object: fields left out keep their values, and the reply is the
 * full settings.
 */
export const reservationSettingsEndpoints: Endpoint[] = [
  owners('GET', '/venue/reservation-settings', ({ venue }) => reservationSettingsOf(venue)),

  owners<Partial<ReservationSettings>>('PATCH', '/venue/reservation-settings', ({ venue, body }) =>
    Object.assign(reservationSettingsOf(venue), body),
  ),
]
