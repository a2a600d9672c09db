/*
 * Builds the takeout sessions of a seeded evening from a list of relative times and short order
 * texts. For each entry it works out the moments, opens a session, lets seedOrders fill in the
 * dishes and then marks the lines with receipt and payment. That order matters, because the
 * payment is written onto lines which the session has only after seedOrders.
 */
import type { Venue } from '../../server/world.ts'
import type { TakeoutDetails } from '../../takeout/records.ts'
import { newSession } from '../tables/newSession.ts'
import type { TableSession } from '../records.ts'
import { minutesAgo, seedOrders } from './evening.ts'

interface SeededTakeout extends Omit<TakeoutDetails, 'slotAt'> {
  since: number
  /** Minutes from now until it is due; at once without it. */
  dueIn?: number
  receiptNo?: number
  /** One line each: minutes ago, status, quantity and dish. */
  orders: string
}

/** What waits at the counter on a Friday evening: every way to order, to pay and to fetch it. */
const takeouts: SeededTakeout[] = [
  {
    since: 2 * 24 * 60,
    dueIn: -2 * 24 * 60 + 40,
    channel: 'pickup',
    serveMode: 'togo',
    pickupCode: '100',
    payment: 'on_pickup',
    contactName: 'Pan Tadeusz',
    contactPhone: '+48 600 700 800',
    bagFee: 1,
    packagingTotal: 2,
    orders: '2880 ready 1 sernik-krakowski',
  },
  {
    since: 45,
    dueIn: 10,
    channel: 'pickup',
    serveMode: 'togo',
    pickupCode: '101',
    payment: 'online',
    needsPickupCheck: true,
    pin: '4821',
    contactName: 'Magda',
    contactPhone: '+48 601 222 333',
    bagFee: 1,
    packagingTotal: 4,
    orders: `
      40 ready 1 margherita
      40 ready 1 pierogi-ruskie`,
  },
  {
    since: 35,
    dueIn: 5,
    channel: 'delivery',
    serveMode: 'togo',
    pickupCode: '102',
    payment: 'online',
    contactName: 'Jakub',
    contactPhone: '+48 505 101 202',
    addressLine: 'ul. Wilcza 8 m. 14',
    addressCity: 'Warszawa',
    addressNote: 'Domofon nie działa, proszę dzwonić',
    bagFee: 1,
    packagingTotal: 4,
    deliveryFee: 9.9,
    orders: '30 ready 2 burger-klasyczny',
  },
  {
    since: 25,
    dueIn: 5,
    channel: 'pickup',
    serveMode: 'togo',
    pickupCode: '103',
    payment: 'aggregator',
    provider: 'glovo',
    externalNo: 'G-7731',
    contactName: 'Ewa',
    orders: '25 ready 1 salatka-cezar-z-kurczakiem',
  },
  {
    since: 14,
    channel: 'counter',
    serveMode: 'here',
    pickupCode: '7',
    payment: 'at_register',
    orders: `
      14 ready 2 flat-white
      14 ready 2 szarlotka-na-cieplo`,
  },
  {
    since: 9,
    channel: 'counter',
    serveMode: 'togo',
    pickupCode: '104',
    payment: 'at_register',
    paidMethod: 'card',
    receiptNo: 1046,
    bagFee: 1,
    packagingTotal: 2,
    orders: '9 preparing 1 zurek-na-zakwasie',
  },
]

export function seedTakeouts(venue: Venue): TableSession[] {
  // Without dueIn the order is due when it was placed: since 14 gives dueIn -14, and both moments
  // lie 14 minutes back.
  return takeouts.map(({ since, dueIn = -since, receiptNo, orders, ...takeout }) => {
    const openedAt = minutesAgo(since).toISOString()
    // The sign is turned because minutesAgo counts backwards: dueIn 10 becomes minutesAgo(-10),
    // ten minutes ahead, while -2840 lies 2840 minutes back, 40 minutes after that order was
    // placed.
    const slotAt = minutesAgo(-dueIn).toISOString()
    // Set only where a paidMethod is given, as with order 104; otherwise it stays undefined.
    const paidHere = takeout.paidMethod && openedAt
    const owes = takeout.payment === 'at_register' || takeout.payment === 'on_pickup'
    const session = newSession('takeout', {
      openedAt,
      takeout: { ...takeout, slotAt, paidAt: paidHere },
      paymentMethod: takeout.paidMethod ?? undefined,
    })
    seedOrders(venue, session, orders)
    // Online and aggregator orders count as paid from the start. Order 7 is at_register without a
    // paidMethod, so its lines stay unpaid.
    const paidAt = paidHere || !owes ? openedAt : undefined
    for (const line of session.lines) Object.assign(line, { receiptNo, paidAt })
    return session
  })
}
