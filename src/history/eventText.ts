/*
 * Turns the events of a session's history into the words shown for them. The detail of an event is
 * either a JSON record or plain text; cancellations and payments are taken apart into a list of
 * parts, and what can't be read as a record is shown as text. A part that doesn't apply is left
 * empty or false, and `joined` drops it before it sets the separators, so the functions that build
 * parts needn't care which neighbours are there.
 */
import { dateFormat } from '@/core/i18n/formatters'
import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { historyEventLook } from './historyEventKinds'
import type { SessionHistoryEvent } from './records'

interface PaymentDetail {
  bills?: number
  bill?: number | string
  method?: string
  amount?: number
  tip?: number
  cash?: number
  card?: number
}

interface CancelledReservation {
  by?: string
  table?: string
  room?: string
  when?: string
  n?: number
}

/**
 * A method that isn't listed is shown by its raw name, so "cash" stays "cash".
 */
const methodLabels: Partial<Record<string, LabelKey>> = {
  morenta: 'PAY_MORENTA',
  blik: 'PAY_BLIK',
  card: 'PAY_CARD',
}

/** What happened. Whoever paid in the guest app has nothing left to pay when the party is closed. */
export function eventLabel(labels: Labels, type: string, paidOnline: boolean): string {
  if (type === 'closed' && paidOnline) return labels.HIST_HANDED_CLOSED
  const { label } = historyEventLook(type)
  return label ? labels[label] : type
}

/** What is to know beside it: dishes, sums, who called a reservation off. */
export function eventDetail(
  labels: Labels,
  { type, detail = '', amount }: SessionHistoryEvent,
  currency: string,
): string {
  // A cancellation returns from here, so its amount is never added to the text.
  if (type === 'reservation_cancelled' && detail) {
    const reservation = readRecord<CancelledReservation>(detail)
    return reservation ? joined(cancellationParts(labels, reservation)) : detail
  }
  // Only a text that opens with a brace is tried as a record; if it can't be parsed, it goes on as
  // plain words.
  const payment = detail.startsWith('{') ? readRecord<PaymentDetail>(detail) : null
  const parts = payment ? paymentParts(labels, payment, currency) : [plainDetail(labels, detail)]
  // An amount of 0 is written, as "0,00 zł"; only a missing one is left out.
  return joined([...parts, isGiven(amount) && formatMoney(amount, currency)])
}

function cancellationParts(labels: Labels, { by, table, room, when, n }: CancelledReservation) {
  // Whoever is neither "guest" nor "expired" counts as staff, also when `by` is missing.
  const who =
    by === 'guest'
      ? labels.RES_CANCELLED_BY_GUEST
      : by === 'expired'
        ? labels.RES_CANCELLED_EXPIRED
        : labels.RES_CANCELLED_BY_STAFF
  return [who, table, room, when, n && n > 0 && formatPlural(labels.PEOPLE_CNT, { n })]
}

function paymentParts(labels: Labels, payment: PaymentDetail, currency: string) {
  const { bills, bill, method, amount, tip, cash, card } = payment
  const money = (value: number) => formatMoney(value, currency)
  const methodLabel = method && methodLabels[method]
  const methodName = methodLabel ? labels[methodLabel] : method
  // The parts stand in reading order: `{ bill: 3, cash: 10, card: 30, tip: 5 }` gives the bill,
  // the tip of 5 and then "10 + 30" as cash and card. A tip of 0 drops out, whereas cash or card
  // of 0 counts as given. The split needs both of them.
  return [
    bills && formatPlural(labels.BILLS_CNT, { n: bills }),
    bill && `${labels.ORDER_BILL} ${bill}`,
    method && (isGiven(amount) ? `${methodName} ${money(amount)}` : methodName),
    tip && `${labels.GUEST_TIP} ${money(tip)}`,
    isGiven(cash) &&
      isGiven(card) &&
      `${labels.PAY_CASH} ${money(cash)} + ${labels.PAY_CARD} ${money(card)}`,
  ]
}

/** The server's words, in which it may write why something failed as a code. */
function plainDetail(labels: Labels, detail: string): string {
  // A number and its dish share a line.
  const text = detail.replace(/^\s*·\s*/, '').replaceAll('× ', '×\u00a0')
  if (text === 'moved') return labels.HIST_MOVED
  // Only a code at the very end, after a dash and at least four characters long, is replaced:
  // "OUTSIDE_HOURS" becomes its label, while "VIP" in "Stolik 4 — VIP" stays.
  return text.replace(
    / — ([A-Z][A-Z0-9_]{3,})$/,
    (_, code: string) => ` — ${labelText(labels, code)}`,
  )
}

/** Null for a text that only looks like a record. */
function readRecord<Fields>(text: string): Fields | null {
  try {
    // `JSON.parse` also accepts bare numbers, strings and null, which are turned away below. The
    // fields themselves aren't checked, so callers have to treat each as possibly missing.
    const record: unknown = JSON.parse(text)
    return record && typeof record === 'object' ? (record as Fields) : null
  } catch {
    return null
  }
}

function isGiven(value: number | null | undefined): value is number {
  return value !== null && value !== undefined
}

function joined(parts: readonly (string | number | false | null | undefined)[]): string {
  // Zero and the empty text are dropped too, so a number that may be 0 has to be formatted before
  // it comes here.
  return parts.filter(Boolean).join(' · ')
}

export function eventActor(labels: Labels, { actor, byGuest }: SessionHistoryEvent): string {
  // An empty name counts as none; without a name or a guest the text is empty.
  return actor || (byGuest ? labels.DINER_GUEST : '')
}

/** Day and time as they stand on Polish papers, whatever language the screen speaks. */
export function historyTime(moment: string): string {
  const date = new Date(moment)
  // Formatting an invalid date would throw, so an unreadable moment becomes an empty text.
  if (Number.isNaN(date.getTime())) return ''
  return dateFormat('pl-PL', {
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  }).format(date)
}
