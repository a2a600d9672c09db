/*
 * Turns the overview's records into short labelled texts about deliveries, positions, arrivals and
 * couriers. The functions keep no state: labels come in as an argument, and so does the current
 * time where minutes are counted. Small texts are built first and then joined into longer ones,
 * and an empty string stands for nothing to say.
 */
import { mdiCrosshairsGps, mdiCrosshairsOff, mdiCrosshairsQuestion } from '@mdi/js'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { aggregatorLabel } from '@/takeout/aggregators'
import { addressText, minutesText } from '../deliveryTexts'
import type { CourierStop, DeliveryOutcome, OverviewCourier, OverviewDelivery } from '../records'

/** Whole minutes that have passed since, as the overview's clock shows them. */
export function minutesSince(moment: string | null | undefined, now: number): number {
  // A part of a minute is dropped, so 12.9 gives 12. A missing moment gives 0, and so does one
  // that lies ahead, as when the server's clock runs before this one.
  return moment ? Math.max(0, Math.floor((now - Date.parse(moment)) / 60_000)) : 0
}

function withNumber(label: string, number: number): string {
  return fillText(label, { '{n}': String(number) })
}

/** "#105", or with the platform that sent it: "#105 · Glovo #G-7731". */
export function codeText(labels: Labels, delivery: OverviewDelivery): string {
  const { pickupCode, provider, externalNo } = delivery
  // Falsy for the venue's own deliveries, and then no platform is named.
  const from = provider && provider !== 'own' && aggregatorLabel(labels, provider)
  // The outside number depends only on its own presence, so it would follow the pickup code
  // directly if no platform were named.
  return joined(`#${pickupCode}`, from) + (externalNo ? ` #${externalNo}` : '')
}

export function deliveryTitle(labels: Labels, delivery: OverviewDelivery): string {
  return joined(codeText(labels, delivery), addressText(delivery))
}

export function outcomeText(labels: Labels, outcome: DeliveryOutcome): string {
  if (outcome === 'door') return labels.COURIER_OUTCOME_DOOR
  return outcome === 'neighbor' ? labels.COURIER_OUTCOME_NEIGHBOR : labels.COURIER_OUTCOME_HANDED
}

export function stateText(
  labels: Labels,
  { state, ridingSince }: OverviewCourier,
  now: number,
): string {
  if (state === 'loading') return labels.COURIER_OV_LOADING
  // Any state but loading and riding reads as free.
  if (state !== 'riding') return labels.COURIER_OV_FREE
  const minutes = minutesSince(ridingSince, now)
  // In the first minute, or when the start is unknown, the count is 0 and the text goes without a
  // number.
  return minutes ? withNumber(labels.COURIER_OV_RIDING_FOR, minutes) : labels.TAKEOUT_STATUS_ON_ROAD
}

/** What is known of where the courier is. */
export function positionText(labels: Labels, { position }: OverviewCourier, now: number) {
  // Only a fresh position is sure; a missing one and an old one differ in icon and text.
  if (!position) return { icon: mdiCrosshairsOff, text: labels.COURIER_OV_GPS_NONE, sure: false }
  if (position.fresh)
    return { icon: mdiCrosshairsGps, text: labels.COURIER_OV_GPS_LIVE, sure: true }
  const text = withNumber(labels.COURIER_OV_GPS_OLD, minutesSince(position.at, now))
  return { icon: mdiCrosshairsQuestion, text, sure: false }
}

/** When the courier will be at the stop, or how much too late. */
export function arrivalText(labels: Labels, { lateMinutes, etaMinutes }: CourierStop) {
  // Zero, a negative number and no number at all mean that the courier is not late, and the
  // arrival is told instead.
  if (lateMinutes && lateMinutes > 0) {
    return { text: withNumber(labels.COURIER_OV_STOP_LATE, lateMinutes), late: true }
  }
  // Tests the type and not the value, so that an arrival in 0 minutes is still told.
  const known = typeof etaMinutes === 'number'
  return { text: known ? withNumber(labels.COURIER_OV_STOP_ETA, etaMinutes) : '', late: false }
}

export function bagsText(labels: Labels, { stops }: OverviewCourier): string {
  // Each stop counts as one bag.
  return stops.length ? formatPlural(labels.BAGS_CNT, { n: stops.length }) : ''
}

function backText(labels: Labels, { state, returnMinutes }: OverviewCourier): string {
  // The return is told only on the road, also when it is 0 minutes away.
  const known = state === 'riding' && typeof returnMinutes === 'number'
  return known ? withNumber(labels.COURIER_OV_BACK_IN, returnMinutes) : ''
}

/** When the courier can be had at the venue. */
export function venueText(labels: Labels, courier: OverviewCourier): string {
  const { state, approachMinutes } = courier
  // For a loading courier without an approach to speak of, this ends in an empty text, as the
  // return is told only while riding.
  if (state !== 'loading' || !approachMinutes || approachMinutes <= 0)
    return backText(labels, courier)
  return `${labels.COURIER_RUN_APPROACH}: ~${minutesText(labels, approachMinutes)}`
}

/** What tells whether this courier is the one to ask. */
export function courierSummary(labels: Labels, courier: OverviewCourier, now: number): string {
  // Parts with nothing to say are empty: a free courier without stops is described by the state
  // alone.
  return joined(
    stateText(labels, courier, now),
    bagsText(labels, courier),
    backText(labels, courier),
  )
}
