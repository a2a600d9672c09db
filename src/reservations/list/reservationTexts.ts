/*
 * Puts bookings into words and colours: their status, who cancelled them, what became of the
 * no-show fee, and the short lines that name tables and guests. Lookup tables map the server's
 * codes to label keys and tones, and the functions read them with a fallback for unknown codes.
 * Nothing here keeps state; labels, zone and currency come from the caller.
 */
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { formatVenueClock } from '@/core/time/venueTime'
import type { Reservation } from '@/floor/records'

interface StatusLook {
  label: LabelKey
  /** Of the tag; grey without it. */
  tone?: 'success' | 'warning' | 'error' | 'primary'
}

/**
 * Partial makes a lookup possibly undefined, so each reader has to deal with a status that isn't
 * listed.
 */
const statusLooks: Partial<Record<string, StatusLook>> = {
  reserved: { label: 'RES_ST_RESERVED', tone: 'primary' },
  pending: { label: 'RES_ST_PENDING', tone: 'warning' },
  seated: { label: 'RES_ST_SEATED', tone: 'success' },
  closed: { label: 'RES_ST_DONE' },
  noshow: { label: 'NOSHOW_STATUS', tone: 'error' },
  cancelled: { label: 'RES_ST_CANCELLED' },
}

const cancellers: Partial<Record<string, LabelKey>> = {
  guest: 'RES_CANCELLED_BY_GUEST',
  staff: 'RES_CANCELLED_BY_STAFF',
  expired: 'RES_CANCELLED_EXPIRED',
}

const chargeLooks: Partial<Record<string, StatusLook>> = {
  charged: { label: 'NOSHOW_CHARGED', tone: 'success' },
  failed: { label: 'NOSHOW_FAILED', tone: 'error' },
  no_payouts: { label: 'NOSHOW_NO_PAYOUTS', tone: 'warning' },
  refunded: { label: 'NOSHOW_REFUNDED' },
  no_card: { label: 'NOSHOW_NO_CARD' },
  no_fee: { label: 'NOSHOW_NO_FEE' },
}

export function statusTone(status: string): StatusLook['tone'] {
  // An unlisted status gets the tone of a reserved one, while 'closed' is listed without a tone
  // and stays grey. The text in statusText goes another way and shows an unlisted status as it
  // came.
  return (statusLooks[status] ?? statusLooks.reserved)?.tone
}

export function statusText(labels: Labels, status: string): string {
  const look = statusLooks[status]
  return look ? labels[look.label] : status
}

/** "Odwołana · przez gościa 18:05" */
export function cancelledText(
  labels: Labels,
  { cancelledBy, cancelledAt }: Pick<Reservation, 'cancelledBy' | 'cancelledAt'>,
  zone: string,
): string {
  // Without a known canceller only the time follows the status.
  const by = cancellers[cancelledBy ?? '']
  const who = [by && labels[by], formatVenueClock(cancelledAt, zone)].filter(Boolean).join(' ')
  return joined(labels.RES_ST_CANCELLED, who)
}

type Fee = Pick<Reservation, 'noShowFeeAmount' | 'guestAuthorized'>

export function noShowFee({ noShowFeeAmount }: Pick<Fee, 'noShowFeeAmount'>): number {
  // A missing fee or one that isn't a number counts as 0, so '50.00' gives 50 and 'abc' gives 0
  // instead of NaN.
  return Number(noShowFeeAmount ?? 0) || 0
}

/** The guest pays for staying away. */
export function isCharged(booking: Fee): boolean {
  return noShowFee(booking) > 0 && booking.guestAuthorized
}

/** Why the guest pays nothing for staying away; empty when they do. */
export function noShowFeeNote(labels: Labels, booking: Fee): string {
  // The fee is looked at first: where there is none, that is the reason given, even if the card is
  // missing too.
  if (noShowFee(booking) <= 0) return labels.NOSHOW_NO_FEE_VENUE
  return booking.guestAuthorized ? '' : labels.NOSHOW_NO_CARD
}

export type NoShowCharge = Pick<Reservation, 'noShowChargeStatus' | 'noShowFeeAmount'>

export function chargeTone({ noShowChargeStatus }: NoShowCharge): StatusLook['tone'] {
  return chargeLooks[noShowChargeStatus ?? '']?.tone
}

/** What became of the fee. */
export function noShowChargeText(labels: Labels, charge: NoShowCharge, currency: string): string {
  const { noShowChargeStatus: status } = charge
  // A missing or unlisted charge status falls back to the plain no-show label. Only 'charged' adds
  // the amount; a refund is named without it.
  const text = labels[chargeLooks[status ?? '']?.label ?? 'NOSHOW_STATUS']
  return status === 'charged' ? joined(text, formatMoney(noShowFee(charge), currency)) : text
}

/** "Stolik 2 + 3": beside hours and people, the number alone could be anything. */
export function bookedTables(labels: Labels, { tableLabels }: Pick<Reservation, 'tableLabels'>) {
  return tableLabels.length ? `${labels.RES_TABLE} ${tableLabels.join(' + ')}` : ''
}

/** "Anna Kowalska · Stolik 2 + 3 · 18:30" */
export function bookingLine(labels: Labels, booking: Reservation, zone: string): string {
  const { guestName, startAt } = booking
  return joined(guestName || '—', bookedTables(labels, booking), formatVenueClock(startAt, zone))
}
