/*
 * Seeds the orders that were over before the evening's parties came. Each entry says how many
 * minutes ago it was, and a common pace squeezes those minutes together when the day is still too
 * young to hold them. `pastSession` then turns each entry into sessions, and the first entry is
 * also offered on its own as the start of the day's receipts.
 */
import type { Venue } from '../../server/world.ts'
import { businessDay, momentAt } from '../../venue/clock.ts'
import type { TableSession } from '../records.ts'
import { pastSession, type SeededOrder } from './yesterday.ts'

interface EarlierOrder extends Omit<SeededOrder, 'after'> {
  /** Minutes before now. */
  before: number
}

/**
 * Oldest first, with receipt numbers rising along. `firstOfEarlierToday` takes the entry at the
 * front, and the tuple type makes sure that there is one and that it has a receipt number. A new
 * oldest order belongs at the top.
 */
const orders: [EarlierOrder & { receiptNo: number }, ...EarlierOrder[]] = [
  {
    at: '2',
    before: 300,
    paymentMethod: 'card',
    receiptNo: 1035,
    orders: `
      2 flat-white
      1 sernik-krakowski`,
  },
  {
    at: '11',
    before: 285,
    paymentMethod: 'cash',
    receiptNo: 1036,
    orders: `
      2 zurek-na-zakwasie
      2 pierogi-z-miesem
      2 kompot-z-rabarbaru`,
  },
  {
    before: 250,
    takenBy: 'Basia',
    objectType: 'takeout',
    takeout: { channel: 'counter', pickupCode: '14', serveMode: 'here', payment: 'at_register' },
    paymentMethod: 'cash',
    receiptNo: 1037,
    orders: '1 flat-white',
  },
  {
    at: '6',
    before: 240,
    splitCount: 2,
    billMethods: { 1: 'card', 2: 'cash' },
    closedBills: [1, 2],
    receiptNo: 1038,
    orders: `
      1 kaczka-z-jablkami
      1 riesling
      1 pstrag-z-patelni
      1 lemoniada-cytrynowa`,
    wishes: {
      'kaczka-z-jablkami': { billNo: 1 },
      riesling: { billNo: 1 },
      'pstrag-z-patelni': { billNo: 2, receiptNo: 1039 },
      'lemoniada-cytrynowa': { billNo: 2, receiptNo: 1039 },
    },
  },
  {
    at: 5,
    before: 200,
    takenBy: 'Basia',
    paymentMethod: 'cash',
    receiptNo: 1040,
    orders: '2 ipa',
  },
  {
    before: 180,
    takenBy: 'Kuba',
    objectType: 'takeout',
    takeout: {
      channel: 'delivery',
      pickupCode: '15',
      serveMode: 'togo',
      contactName: 'Renata',
      addressLine: 'ul. Prosta 51',
      addressCity: 'Warszawa',
      packagingTotal: 2,
      bagFee: 1,
      deliveryFee: 9.9,
      payment: 'on_pickup',
    },
    paymentMethod: 'cash',
    receiptNo: 1041,
    orders: '1 burger-klasyczny',
  },
  {
    at: '9',
    before: 170,
    paymentMethod: 'card',
    receiptNo: 1042,
    orders: `
      3 pierogi-ruskie
      1 stek-z-antrykotu
      4 lemoniada-malinowa`,
  },
]

/** Early in the morning, all of it has happened since the day turned. */
function paceOf(venue: Venue): number {
  // The divisor is one minute more than the largest `before`, so even the oldest order falls after
  // 04:00. At 05:00 the pace is 60 / 301, about 0.2, and 300 minutes ago becomes 59.8. From 09:01
  // on it stays 1. An order with a larger `before` needs a larger divisor.
  const dayBegan = momentAt(venue, businessDay(venue), '04:00').getTime()
  return Math.min(1, (Date.now() - dayBegan) / (301 * 60_000))
}

/** The last hours before the evening's own guests. */
export function seedEarlierToday(venue: Venue): TableSession[] {
  const pace = paceOf(venue)
  // `before` is taken out here because `pastSession` gets the moment itself. The 50 minutes shrink
  // at the same pace as the distance from now.
  return orders.flatMap(({ before, ...order }) =>
    pastSession(venue, new Date(Date.now() - before * pace * 60_000), 50 * pace, order),
  )
}

/** The first receipt of these orders, and when its guests came. */
export function firstOfEarlierToday(venue: Venue) {
  // Has to use the same formula as `seedEarlierToday`, or this moment drifts away from the seeded
  // order.
  const [{ before, receiptNo }] = orders
  const paidAt = new Date(Date.now() - before * paceOf(venue) * 60_000).toISOString()
  return { receiptNo, paidAt }
}
