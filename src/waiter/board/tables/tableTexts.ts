/*
 * Builds the short texts that the board shows about a table: its status, the line about its
 * guests, what they wait for, and the outcome of a no-show charge. Each function picks labels and
 * formatted values by the state of the record and mostly hands them to `joined`, which leaves out
 * the missing parts. Nothing is stored here; labels, currency and time zone come from the caller.
 */
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { formatVenueClock } from '@/core/time/venueTime'
import type { Reservation, TableState, TableStatus } from '@/floor/records'
import { tableStatusLooks } from '@/floor/tableStatus'
import { cancelReasonText } from '../../order/lineTexts'
import type { OrderLine } from '../../records'
import type { AttentionEntry } from '../attention'

/**
 * Only in these states does the info line show the booking time; for seated guests it is dropped.
 */
const withBooking: readonly TableStatus[] = ['soon', 'reserved', 'seated_soon', 'pending']

/**
 * A method without an entry, such as "barter" in the tests, adds no text to the payment request.
 */
const paymentLabels: Partial<Record<string, LabelKey>> = {
  cash: 'PAY_CASH',
  card: 'PAY_CARD',
  mixed: 'PAY_MIXED',
  morenta: 'PAY_MORENTA',
}

/** How the board's texts write money and times. */
export interface VenueWriting {
  currency: string
  timeZone: string
}

/**
 * Widened to any string, so that looking up an unknown status gives undefined and `statusText` can
 * show the raw status instead.
 */
const statusLooks: Partial<Record<string, { label: LabelKey }>> = tableStatusLooks

export function statusText(labels: Labels, status: string): string {
  const look = statusLooks[status]
  return look ? labels[look.label] : status
}

export function tableStatusText(labels: Labels, { status, heldItems }: TableState): string {
  // A call with held items is really an order to confirm, so it gets that title and not the one
  // for a plain call.
  const asksAboutOrder = status === 'call' && heldItems > 0
  return asksAboutOrder ? labels.GUEST_ORDER_HELD_TITLE : statusText(labels, status)
}

/** "Anna Kowalska ·482 · 19:30 · 128,00 zł · Alergia na orzechy" */
export function tableInfoLine(table: TableState, { currency, timeZone }: VenueWriting): string {
  // The empty default keeps "undefined" out of the text: with only a phone tail, trimming leaves
  // "·482".
  const { guestName = '', bookingPhoneTail, bookingStartAt, orderTotal, waiterNote } = table
  return joined(
    bookingPhoneTail ? `${guestName} ·${bookingPhoneTail}`.trim() : guestName,
    withBooking.includes(table.status) && formatVenueClock(bookingStartAt, timeZone),
    typeof orderTotal === 'number' && formatMoney(orderTotal, currency),
    waiterNote,
  )
}

/** What the guests at the table wait for. */
export function attentionText(
  labels: Labels,
  { kind, table, lost = [] }: Pick<AttentionEntry, 'kind' | 'table' | 'lost'>,
  { currency }: Pick<VenueWriting, 'currency'>,
): string {
  // There is no default, so in strict mode the compiler objects when a new kind has no text here.
  switch (kind) {
    case 'held':
      return joined(
        labels.GUEST_ORDER_HELD_TITLE,
        formatPlural(labels.ITEMS_CNT, { n: table.heldItems }),
      )
    case 'payment': {
      const method = paymentLabels[table.paymentMethod ?? '']
      // A missing tip stays undefined and drops out of the line; a tip of 7 gives "Napiwek 7,00
      // zł" in Polish.
      const tip = table.tipAmount && `${labels.GUEST_TIP} ${formatMoney(table.tipAmount, currency)}`
      return joined(labels.STATUS_PAYMENT, method && labels[method], tip)
    }
    case 'pay_failed':
      return joined(labels.STATUS_PAY_FAILED, table.payFailedNote)
    case 'lost':
      return lostDishesText(labels, lost)
    case 'call':
      return labels.STATUS_CALL
    case 'pending':
      return labels.UNVERIF_ROW
    case 'paper_receipt':
      return labels.PAPER_RECEIPT_ROW
  }
}

/** "Anulowano · 2× Kotlet schabowy, 1× Gulasz · skończyło się mięso" */
function lostDishesText(labels: Labels, lines: readonly OrderLine[]): string {
  // `||` also falls back to the full name when the short one is empty.
  const dishes = lines.map(({ qty, shortName, name }) => `${qty}× ${shortName || name}`)
  const reasons = lines.map(({ cancelReason = '' }) => cancelReasonText(labels, cancelReason))
  // The set keeps each reason once, in order of first appearance: two dishes cancelled for the
  // same reason give one text at the end.
  return joined(labels.HIST_CANCELLED, dishes.join(', '), ...new Set(reasons))
}

export type NoShowCharge = Pick<Reservation, 'noShowChargeStatus' | 'noShowFeeAmount'>

/** What charging a guest for not coming has led to. */
export function noShowText(
  labels: Labels,
  { noShowChargeStatus, noShowFeeAmount }: NoShowCharge,
  { currency }: Pick<VenueWriting, 'currency'>,
): string {
  // Any status without a case of its own, a missing one included, reads as a no-show that was
  // simply marked.
  switch (noShowChargeStatus) {
    case 'charged':
      return joined(labels.NOSHOW_CHARGED, formatMoney(noShowFeeAmount, currency))
    case 'failed':
      return labels.NOSHOW_FAILED
    case 'no_payouts':
      return labels.NOSHOW_NO_PAYOUTS
    default:
      return labels.NOSHOW_MARKED_OK
  }
}
