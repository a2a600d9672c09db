import type { Venue } from '../../server/world.ts'
import { businessDay, momentAt } from '../../venue/clock.ts'
import type { TableSession } from '../records.ts'
import { pastSession, type SeededOrder } from './yesterday.ts'

/** `before`: minutes before now. */
const orders: (Omit<SeededOrder, 'after'> & { before: number })[] = [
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

/** Lunch and afternoon; early in the morning, all of it has happened since the day turned. */
export function seedEarlierToday(venue: Venue): TableSession[] {
  const now = Date.now()
  const dayBegan = momentAt(venue, businessDay(venue), '04:00').getTime()
  const pace = Math.min(1, (now - dayBegan) / (301 * 60_000))
  return orders.flatMap(({ before, ...order }) =>
    pastSession(venue, new Date(now - before * pace * 60_000), 50 * pace, order),
  )
}
