/*
 * Lets management list the orders of one day or open a single one in full. Three sources are
 * joined: visits remembered in the book, past orders and the sessions held now. All are brought to
 * the form of a TableSession, so the functions that describe an order needn't know where it came
 * from. The full record reuses the list's entry and adds lines, fees and payment to it.
 */
import type {
  LookupLine,
  LookupPayment,
  LookupReceipt,
  OrderKind,
  OrderLookupEntry,
  OrderLookupRecord,
} from '../../../src/history/lookup/records.ts'
import { sumMoney } from '../../../src/core/money.ts'
import { lineValue } from '../../../src/waiter/orderLines.ts'
import { receiptNumbered, stateOfReceipt } from '../../fiscal/receipts.ts'
import { findDish } from '../../menu/menu.ts'
import { questionsOf } from '../../menu/questions.ts'
import type { Endpoint } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import type { Venue } from '../../server/world.ts'
import { isTakeout, takeoutTotal, type TakeoutSession } from '../../takeout/orders.ts'
import { orderOfVisit } from '../../stats/book/pastOrders.ts'
import type { Visit } from '../../stats/book/records.ts'
import { bookOf } from '../../stats/book/visits.ts'
import { venueDay } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'
import { dishNames } from '../changes.ts'
import { placeOf } from '../tables/places.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { pastOrdersOf } from './pastOrders.ts'
import { serviceOf } from '../service.ts'
import { sessionTotal } from '../payment/sessionTotal.ts'

/**
 * Each visit handed in is rebuilt into an order here, so callers narrow the visits first; the
 * other two sources are taken whole.
 */
function allOrders(venue: Venue, remembered: readonly Visit[]): TableSession[] {
  const all = [
    ...remembered.map((visit) => orderOfVisit(venue, visit)),
    ...pastOrdersOf(venue),
    ...serviceOf(venue).sessions,
  ]
  // A party that sat down and ordered nothing has no order to show, and can't be opened by its id
  // either.
  return all.filter(({ lines }) => lines.length > 0)
}

function kindOf({ objectType, takeout }: TableSession): OrderKind {
  // A takeout channel wins over the object type; whatever is neither takeout nor bar counts as a
  // table.
  return takeout?.channel ?? (objectType === 'bar' ? 'bar' : 'table')
}

function placeText(venue: Venue, session: TableSession): string | undefined {
  const { tableLabel, barLabel, stoolNo } = placeOf(venue, session)
  return barLabel && stoolNo ? `${barLabel} · Hoker ${stoolNo}` : (tableLabel ?? barLabel)
}

/** Who took the line; "morenta" is the guest app. */
function takenBy({ diner, takenBy: name }: SessionLine): string | undefined {
  // The diner is asked first because addToOrder fills in a name on guests' lines too.
  return diner ? 'morenta' : name
}

function receiptsOf(venue: Venue, session: TableSession): LookupReceipt[] {
  // Lines without a receipt number drop out, and lines that share a receipt yield its number once.
  const numbers = new Set(session.lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  return [...numbers].map((number) => {
    const lines = session.lines.filter(({ receiptNo }) => receiptNo === number)
    // Where a printed receipt is found, its values win. Otherwise they are worked out from the
    // order: a takeout order counts with its whole total, a table's receipt only with its own
    // lines, so lines worth 20 and 15 make 35.
    const printed = receiptNumbered(venue, number)
    const [first] = lines
    return {
      id: printed?.id ?? `receipt-${number}`,
      number,
      receiptNo: printed?.receiptNo,
      at: printed?.createdAt ?? first?.paidAt ?? first?.createdAt ?? session.openedAt,
      total:
        printed?.total ??
        (isTakeout(session) ? takeoutTotal(session) : sumMoney(lines.map(lineValue))),
      method: printed?.method ?? session.paymentMethod,
      issuedByName: printed?.issuedByName ?? first?.takenBy,
      status: printed ? stateOfReceipt(printed) : 'ok',
    }
  })
}

function entry(venue: Venue, session: TableSession): OrderLookupEntry {
  return {
    sessionId: session.id,
    at: session.openedAt,
    kind: kindOf(session),
    number: session.takeout?.pickupCode,
    place: placeText(venue, session),
    guestName: session.guestName ?? session.takeout?.contactName,
    dishes: dishNames(session.lines),
    takenBy: [...new Set(session.lines.flatMap((line) => takenBy(line) ?? []))],
    total: sessionTotal(venue, session),
    cancelled: session.status === 'cancelled',
    receipts: receiptsOf(venue, session),
  }
}

function lookupLine(venue: Venue, line: SessionLine): LookupLine {
  // The line keeps only the ids and names of its options, so group and price difference are read
  // from the menu's questions. An option that is no longer among them doesn't appear.
  const groups = questionsOf(venue, findDish(venue, line.menuItemId))
  // Options that take an ingredient away are skipped here, since the line's own list supplies them
  // as removals.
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

const paidBefore = { online: 'prepaid', aggregator: 'external' }

/** Of an order that is called by its number; what tables paid stands on their receipts. */
function paymentOf({ status, takeout }: TakeoutSession): LookupPayment {
  // An order paid neither online nor through an aggregator gets no kind, only the method and time
  // of its payment.
  const { payment, paidMethod, paidAt } = takeout
  const isPaidBefore = payment === 'online' || payment === 'aggregator'
  // An online order counts as refunded on cancellation even without a payment time; the others
  // need paidAt. A cancelled order that was never paid therefore shows no charge.
  const isReturned = status === 'cancelled' && (payment === 'online' || paidAt)
  return {
    charge: isReturned ? 'refunded' : undefined,
    kind: isPaidBefore ? paidBefore[payment] : undefined,
    method: paidMethod,
    paidAt,
  }
}

function lookupRecord(venue: Venue, session: TableSession): OrderLookupRecord {
  // Taken from entry so that the list and the opened order agree on kind, place and total.
  const { kind, number, place, guestName, total, at } = entry(venue, session)
  const { takeout } = session
  return {
    kind,
    number,
    place,
    openedAt: at,
    guestName,
    guestPhone: takeout?.contactPhone,
    address: [takeout?.addressLine, takeout?.addressCity].filter(Boolean).join(', '),
    lines: session.lines.map((line) => lookupLine(venue, line)),
    packagingFee: takeout?.packagingTotal,
    bagFee: takeout?.bagFee,
    deliveryFee: takeout?.deliveryFee,
    total,
    payment: isTakeout(session) ? paymentOf(session) : undefined,
    receipts: receiptsOf(venue, session),
    bonPrintedAt: takeout?.bonPrintedAt,
  }
}

export const lookupEndpoints: Endpoint[] = [
  management('GET', '/order-lookup', (call) => {
    const { venue, query } = call
    // Compares days as the venue's clock sees them, so an order shortly after midnight belongs to
    // the new day there, whatever the UTC date.
    const isWanted = (moment: string) => venueDay(venue, new Date(moment)) === query.get('day')
    // Filtered before the rebuilding, to spare the work for other days. The filter on openedAt
    // below is still needed for the other two sources.
    const remembered = bookOf(venue).filter(({ startAt }) => isWanted(startAt))
    const orders = allOrders(venue, remembered)
      .filter(({ openedAt }) => isWanted(openedAt))
      .map((session) => entry(venue, session))
      .sort((a, b) => b.at.localeCompare(a.at))
    return { orders }
  }),

  management('GET', '/order-lookup/:id', ({ venue, params }) => {
    // At most the visit asked for is rebuilt. This relies on orderOfVisit giving the order the
    // visit's id; otherwise findById would miss it.
    const remembered = bookOf(venue).filter(({ id }) => id === params.id)
    return lookupRecord(venue, findById(allOrders(venue, remembered), params.id))
  }),
]
