/*
 * Puts the facts of a delivery into words for the courier. The functions keep no state of their
 * own, and a missing time, distance or wait gives an empty string, so callers can pass on what
 * they have.
 */
import { clockText } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { TakeoutStatus } from '@/takeout/records'

export function statusText(labels: Labels, status: TakeoutStatus): string {
  if (status === 'preparing') return labels.TAKEOUT_STATUS_PREPARING
  if (status === 'ready') return labels.COURIER_STATUS_BAG_READY
  if (status === 'delivering') return labels.TAKEOUT_STATUS_ON_ROAD
  // Whatever isn't named above ends here, so a further status would read as placed until it gets
  // its own line.
  return labels.TAKEOUT_STATUS_PLACED
}

/** When the guest wants it: "na 18:05". */
export function timeText(
  labels: Labels,
  { asap, slotAt }: { asap: boolean; slotAt?: string | null },
): string {
  // This wins even where a slot is given as well.
  if (asap) return labels.TAKEOUT_ASAP
  return slotAt ? fillText(labels.COURIER_OV_FOR_TIME, { '{t}': clockText(slotAt) }) : ''
}

export function addressText(place: { addressLine: string; addressCity: string }): string {
  // An empty part is dropped first, so no comma is left hanging.
  return [place.addressLine, place.addressCity].filter(Boolean).join(', ')
}

/** "1,4 km" */
export function distanceText(metres: number | null | undefined): string {
  // Zero is a real distance and must pass, which a plain falsy check would prevent.
  if (metres === null || metres === undefined) return ''
  return `${formatNumber(metres / 1000, { min: 1, max: 1 })}\u00a0km`
}

export function minutesText(labels: Labels, minutes: number): string {
  return `${minutes} ${labels.UNIT_MIN}`
}

/** "gotowe za 8 min" */
export function readyInText(labels: Labels, minutes: number | null | undefined): string {
  // Here zero and less do give an empty text, as there is nothing left to wait for.
  return minutes && minutes > 0 ? `${labels.COURIER_READY_IN} ${minutesText(labels, minutes)}` : ''
}
