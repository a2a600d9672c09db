/*
 * Builds the alerts about payments, guests who arrive or join a table, unusually large orders and
 * deliveries that nobody has taken. The functions first return null for roles that are not
 * concerned and then put the text together from an event whose fields may be missing. Payments and
 * large orders also carry words to be spoken, which can differ from what is shown.
 */
import { mdiAccountPlus, mdiCashCheck, mdiMoped, mdiNumeric9PlusBoxOutline } from '@mdi/js'
import { fillText } from '@/core/i18n/fillText'
import { formatMoney } from '@/core/i18n/numbers'
import { runsVenue } from '@/core/session/roles'
import { alertLine, atTables, guestCalled, type AlertOf } from './alert'

interface GuestPaid {
  tableLabel: string
  /** Others at the table have still to pay. */
  partial: boolean
  amount: number
  name: string
}

/** A table that has paid in full shows on the boards; it is only said aloud. */
export const guestPaid: AlertOf<GuestPaid> = (detail, { labels, role }) => {
  const { tableLabel, partial, amount = 0, name } = detail
  // Both texts name the table, so without a label there is nothing to tell.
  if (!tableLabel || !atTables.includes(role)) return null
  const table = { '%s': tableLabel }
  // This comes before the check of the amount, because a full payment is told without a sum and
  // may lack one. A missing partial counts as paid in full.
  if (!partial) return { speech: { text: fillText(labels.WAITER_TABLE_PAID, table) } }
  // A missing amount has become 0 above, so a share of unknown size is not announced either.
  if (amount <= 0) return null
  const paid = { ...table, '%a': formatMoney(amount) }
  // An amount of 40 from Anna at table 7 reads "7 — „Anna”: zapłacono 40,00 zł"; without a name
  // the other label is used.
  const text = name
    ? fillText(labels.WAITER_TABLE_PAID_PART_BY, { ...paid, '%p': guestCalled(name) })
    : fillText(labels.WAITER_TABLE_PAID_PART, paid)
  const look = { color: 'success', icon: mdiCashCheck, low: true, timeout: 8000 } as const
  return { ...look, text, speech: { text } }
}

/**
 * Shared by arriving and joining guests, so a change here affects both.
 */
const newGuest = { color: 'info', icon: mdiAccountPlus, low: true, timeout: 6000 } as const

export const guestArrived: AlertOf<{ tableLabel: string }> = ({ tableLabel }, { labels, role }) => {
  if (!atTables.includes(role)) return null
  const text = [labels.GUEST_ARRIVED, tableLabel].filter(Boolean).join(': ')
  // The kind given here replaces the event type that tell in useLiveAlerts would set, so arrivals
  // and joins share one kind.
  return { ...newGuest, text, kind: 'guest', inPlace: true }
}

interface GuestJoined {
  tableLabel: string
  roomName: string
  name: string
  /** Which phone at the table. */
  dinerNo: number
}

export const guestJoined: AlertOf<GuestJoined> = (detail, { labels, role }) => {
  if (!atTables.includes(role)) return null
  const { tableLabel, roomName, name, dinerNo } = detail
  // A name goes before the number of the phone. If nothing is left of the name, dinerNo 2 gives
  // "Gość 2", and without a number the part is dropped.
  const who = guestCalled(name) || (dinerNo ? `${labels.DINER_GUEST} ${dinerNo}` : '')
  const place = [tableLabel, roomName, who].filter(Boolean).join(' · ')
  return {
    ...newGuest,
    text: [labels.NEW_PERSON_AT, place].filter(Boolean).join(': '),
    kind: 'guest',
  }
}

/** So much of one dish is as often a slip of the finger as a feast. */
export const bulkOrder: AlertOf<{ tableLabel: string; dish: string; qty: number }> = (
  { tableLabel, dish = '', qty = 1 },
  { labels, role },
) => {
  if (!atTables.includes(role)) return null
  // The title opens both the shown and the spoken text. For 14 of a dish the screen has "14×
  // Żurek", while the voice gets "14 Żurek" without the sign.
  const title = labels.QTY_ALERT_TITLE
  return {
    text: alertLine(title, [tableLabel, `${qty}× ${dish}`]),
    color: 'warning',
    icon: mdiNumeric9PlusBoxOutline,
    timeout: 0,
    inPlace: true,
    // Dishes bear Polish names, whatever language the reader has chosen.
    speech: { text: `${title}. ${alertLine(`${qty} ${dish}`, [tableLabel])}`, lang: 'pl-PL' },
  }
}

export const unclaimedDelivery: AlertOf<{ pickupCode: string }> = (
  { pickupCode },
  { labels, role, go },
) => {
  if (!runsVenue(role)) return null
  // Without a code this stays empty and alertLine drops it, so no lone # appears.
  const code = pickupCode && `#${pickupCode}`
  return {
    text: alertLine(labels.PUSH_DELIVERY_UNCLAIMED, [code], labels.DELIVERY_UNCLAIMED_HINT),
    color: 'warning',
    icon: mdiMoped,
    timeout: 0,
    actions: [
      { text: labels.ROLE_COURIER, run: () => go({ path: '/desk', query: { tab: 'kurier' } }) },
    ],
  }
}
