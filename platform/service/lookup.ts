/*
 * Shows the orders of one day, or one order in full, to those who run the venue. Seeded past
 * orders and the current sessions are joined in one shape, a session with optional takeout details
 * beside it, so the same functions describe both. Both endpoints check the caller before reading
 * anything. The list is made of entries, and the full record takes its heading from the same
 * entry.
 */
import type {
  LookupLine,
  LookupReceipt,
  OrderKind,
  OrderLookupEntry,
  OrderLookupRecord,
} from '../../src/history/lookup/records.ts'
import { sumMoney } from '../../src/core/money.ts'
import { lineValue, orderTotal } from '../../src/waiter/orderLines.ts'
import { printerOf } from '../fiscal/printer.ts'
import { findDish } from '../menu/menu.ts'
import { questionsOf } from '../menu/questions.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { checkRunsVenue } from '../venue/access.ts'
import { venueDay } from '../venue/clock.ts'
import { dishNames } from './changes.ts'
import { placeOf } from './places.ts'
import type { SessionLine, TableSession } from './records.ts'
import { seedYesterday, type PastOrder } from './seed/yesterday.ts'
import { serviceOf } from './service.ts'

/** The evening's own sessions stand elsewhere; these are over. */
const pastOrdersOf = stateOf(seedYesterday)

function allOrders(venue: Venue): PastOrder[] {
  // Wrapped so that a current session can be read under the same key as a past one.
  const today = serviceOf(venue).sessions.map((session) => ({ session }))
  // Spread into a new array, so filtering leaves the remembered past orders untouched. Sessions
  // without lines aren't orders and drop out.
  return [...pastOrdersOf(venue), ...today].filter(({ session }) => session.lines.length > 0)
}

function kindOf({ objectType, takeout }: TableSession): OrderKind {
  return takeout?.channel ?? (objectType === 'bar' ? 'bar' : 'table')
}

function placeText(venue: Venue, session: TableSession): string | undefined {
  const { tableLabel, barLabel, stoolNo } = placeOf(venue, session)
  // The stool is named only together with its bar; with neither a bar nor a table label the place
  // stays undefined.
  return barLabel && stoolNo ? `${barLabel} · Hoker ${stoolNo}` : (tableLabel ?? barLabel)
}

/** Who took the line; "morenta" is the guest app. */
function takenBy({ diner, takenBy: name }: SessionLine): string | undefined {
  return diner ? 'morenta' : name
}

/**
 * Translates the printer's states into those of the lookup: a receipt that still waits for the
 * printer is shown as an error.
 */
const printerStates = { printed: 'ok', waiting: 'error', plu: 'plu', emerg: 'emerg' }

function receiptsOf(venue: Venue, order: PastOrder): LookupReceipt[] {
  const { session, takeout } = order
  // One entry per receipt, however many lines stand on it; lines without a number add nothing.
  const numbers = new Set(session.lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  return [...numbers].map((number) => {
    const lines = session.lines.filter(({ receiptNo }) => receiptNo === number)
    // If the printer doesn't know the number, the id is made from it and the status counts as
    // printed, which gives 'ok'.
    const printed = printerOf(venue).receipts.find((receipt) => receipt.number === number)
    // Steps in for what the printer can't tell: its payment time, then its creation time dates the
    // receipt, and its taker counts as the issuer.
    const [first] = lines
    return {
      id: printed?.id ?? `receipt-${number}`,
      number,
      receiptNo: printed?.receiptNo,
      at: printed?.createdAt ?? first?.paidAt ?? first?.createdAt ?? session.openedAt,
      total: printed?.total ?? (takeout ? totalOf(order) : sumMoney(lines.map(lineValue))),
      method: printed?.paidMethod ?? session.paymentMethod,
      issuedByName: printed?.issuedByName ?? first?.takenBy,
      status: printerStates[printed?.status ?? 'printed'],
    }
  })
}

function totalOf({ session, takeout = {} }: PastOrder): number {
  // A missing fee counts as 0: dishes for 50 with packaging at 2 and delivery at 8 make 60.
  const { packagingFee, bagFee, deliveryFee } = takeout
  return sumMoney([orderTotal(session.lines), packagingFee ?? 0, bagFee ?? 0, deliveryFee ?? 0])
}

function entry(venue: Venue, order: PastOrder): OrderLookupEntry {
  const { session } = order
  return {
    sessionId: session.id,
    at: session.openedAt,
    kind: kindOf(session),
    number: session.takeout?.pickupCode,
    place: placeText(venue, session),
    guestName: session.guestName ?? session.takeout?.contactName,
    dishes: dishNames(session.lines),
    takenBy: [...new Set(session.lines.flatMap((line) => takenBy(line) ?? []))],
    total: totalOf(order),
    cancelled: session.status === 'cancelled',
    receipts: receiptsOf(venue, order),
  }
}

function lookupLine(venue: Venue, line: SessionLine): LookupLine {
  // Chosen extras are matched by id against the dish's questions, which know the group and the
  // price difference. Removals come from the line itself, so they are kept out of this list.
  const groups = questionsOf(venue, findDish(venue, line.menuItemId))
  const chosen = groups.flatMap(({ name: group, options }) =>
    options
      .filter(({ id, removesIngredientId }) => line.optionIds.includes(id) && !removesIngredientId)
      .map(({ name, priceDelta }) => ({ group, name, priceDelta })),
  )
  return {
    qty: line.qty,
    name: line.name,
    portionName: line.portionName,
    status: line.status,
    unitPrice: line.unitPrice,
    options: chosen,
    removals: line.options.filter(({ removal }) => removal).map(({ optionName }) => optionName),
    note: line.note,
    cancelReason: line.cancelReason,
    at: line.createdAt,
    takenBy: takenBy(line),
  }
}

function lookupRecord(venue: Venue, order: PastOrder): OrderLookupRecord {
  // Two different things are called takeout: this one stands beside the session and is spread over
  // the record last, so its fields win over those set before it. The session's own takeout only
  // decides whether a payment is shown.
  const { session, takeout } = order
  // The first line's paidAt speaks for the whole order; allOrders lets no order without lines
  // through.
  const { lines, openedAt, paymentMethod: method } = session
  const { kind, number, place, guestName, total } = entry(venue, order)
  return {
    kind,
    number,
    place,
    openedAt,
    guestName,
    lines: lines.map((line) => lookupLine(venue, line)),
    total,
    payment: session.takeout && { method, paidAt: lines[0]?.paidAt },
    receipts: receiptsOf(venue, order),
    ...takeout,
  }
}

export const lookupEndpoints: Endpoint[] = [
  staff('GET', '/order-lookup', (call) => {
    // Nothing is done with a result, so the check has to throw to turn a caller away, and it must
    // stay ahead of the reading.
    checkRunsVenue(call)
    const { venue, query } = call
    // The day is compared on the venue's clock and before entries are built, so receipts are
    // gathered only for orders that are shown. The newest comes first.
    const orders = allOrders(venue)
      .filter(({ session }) => venueDay(venue, new Date(session.openedAt)) === query.get('day'))
      .map((order) => entry(venue, order))
      .sort((a, b) => b.at.localeCompare(a.at))
    return { orders }
  }),

  staff('GET', '/order-lookup/:id', (call) => {
    checkRunsVenue(call)
    // Searches the same joined list, so a session without lines answers 404 here as well.
    const order = allOrders(call.venue).find(({ session }) => session.id === call.params.id)
    if (!order) throw new Refusal(404, 'NOT_FOUND')
    return lookupRecord(call.venue, order)
  }),
]
