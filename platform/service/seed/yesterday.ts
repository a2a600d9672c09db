/*
 * Builds the closed sessions of yesterday evening and tells the number and time of their first
 * receipt. Every moment is counted from eight in the evening at the venue. The general step,
 * pastSession, turns one order into a session whose dishes were served and, where there is a
 * receipt, paid; it is exported, so other past guests can be made the same way. The orders below
 * and the first receipt share one length of stay, which keeps their payment times equal.
 */
import { cashierLike } from '../../fiscal/cashiers.ts'
import { barsOf, tableByLabel } from '../../floor/plan.ts'
import type { Venue } from '../../server/world.ts'
import { momentAt, venueDay } from '../../venue/clock.ts'
import { newSession } from '../tables/newSession.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { seedOrders } from './evening.ts'

export interface SeededOrder extends Partial<TableSession> {
  /** The table's label, or the number of a bar stool. */
  at?: string | number
  /** Minutes after eight in the evening. */
  after: number
  receiptNo?: number
  takenBy?: string
  /** One line each: quantity and dish. */
  orders: string
  wishes?: Record<string, Partial<SessionLine>>
  takeout?: TableSession['takeout']
}

/**
 * The tuple type demands a receiptNo of the first order, so firstOfYesterday can read it without a
 * check. That order must also stay the earliest with the lowest number.
 */
const orders: [SeededOrder & { receiptNo: number }, ...SeededOrder[]] = [
  {
    at: '4',
    after: 5,
    guestName: 'Łucja Zając',
    paymentMethod: 'card',
    receiptNo: 1031,
    orders: `
      2 pierogi-ruskie
      1 kaczka-z-jablkami
      2 lemoniada-cytrynowa`,
    wishes: { 'kaczka-z-jablkami': { note: 'Bez majeranku' } },
  },
  {
    at: 3,
    after: 40,
    paymentMethod: 'cash',
    receiptNo: 1032,
    orders: '2 ipa',
  },
  {
    after: 65,
    objectType: 'takeout',
    takeout: {
      channel: 'delivery',
      pickupCode: '7',
      serveMode: 'togo',
      contactName: 'Maria Łódzka',
      contactPhone: '+48 602 118 400',
      addressLine: 'ul. Krucza 12 m. 4',
      addressCity: 'Warszawa',
      packagingTotal: 3,
      bagFee: 1,
      deliveryFee: 9.9,
      payment: 'on_pickup',
    },
    paymentMethod: 'card',
    receiptNo: 1033,
    orders: `
      1 margherita
      1 burger-klasyczny`,
  },
  {
    after: 80,
    objectType: 'takeout',
    takeout: { channel: 'counter', pickupCode: '12', serveMode: 'here', payment: 'at_register' },
    paymentMethod: 'cash',
    receiptNo: 1034,
    orders: '2 flat-white',
  },
  {
    at: '22',
    after: 90,
    status: 'cancelled',
    orders: '2 zurek-na-zakwasie',
    wishes: {
      'zurek-na-zakwasie': {
        status: 'cancelled',
        cancelReason: 'Goście wyszli',
        cancelledBy: 'Kasia',
      },
    },
  },
]

/**
 * Minutes from sitting down to paying. The first order opens at 20:05 and is paid at 21:15, in its
 * session and in firstOfYesterday alike.
 */
const stayed = 70
const nextDay = 24 * 3_600_000

/**
 * The last ones of yesterday; what came before them stands in the book of visits. So many receipts
 * were printed between them and those that today is known by.
 */
export function seedYesterday(venue: Venue, printedSince: number): TableSession[] {
  const evening = eveningBefore(venue).getTime()
  // An order without a receipt, like the cancelled one, stays without; with 10 printed since, 1031
  // becomes 1021.
  return orders.flatMap(({ after, receiptNo, ...order }) =>
    pastSession(venue, new Date(evening + after * 60_000), stayed, {
      ...order,
      receiptNo: receiptNo && receiptNo - printedSince,
    }),
  )
}

function eveningBefore(venue: Pick<Venue, 'timeZone'>): Date {
  // The day is found in the venue's time zone, so 20:00 is the venue's evening and not the
  // server's.
  return momentAt(venue, venueDay(venue, new Date(Date.now() - nextDay)), '20:00')
}

/** The first receipt of these orders, with the number that it has as long as none came after them. */
export function firstOfYesterday(venue: Pick<Venue, 'timeZone'>) {
  const [{ after, receiptNo }] = orders
  const paidAt = new Date(eveningBefore(venue).getTime() + (after + stayed) * 60_000)
  return { receiptNo, paidAt: paidAt.toISOString() }
}

/** A party that has paid and gone, after so many minutes. */
export function pastSession(
  venue: Venue,
  openedAt: Date,
  stayed: number,
  order: Omit<SeededOrder, 'after'>,
): TableSession[] {
  const [bar] = barsOf(venue)
  // An empty list lets the flatMap in seedYesterday drop the order. A venue without a bar gets no
  // past sessions, not even at tables.
  if (venue.isNew || !bar) return []
  const { at, receiptNo, takenBy = 'Kasia', orders: dishes, wishes = {}, ...given } = order
  const isStool = typeof at === 'number'
  const session = newSession(isStool ? 'bar' : 'table', {
    ...(isStool && { barElementId: bar.id, stoolNo: at }),
    ...(typeof at === 'string' && { tableId: tableByLabel(venue, at)?.id }),
    status: 'closed',
    openedAt: openedAt.toISOString(),
    ...given,
  })
  const minutesAgo = (Date.now() - openedAt.getTime()) / 60_000
  // Puts age and status before each row, as seedOrders expects: '2 ipa' opened 1500 minutes ago
  // becomes '1500 served 2 ipa'. The trim comes first, or the blank first row would get a prefix
  // too.
  seedOrders(venue, session, dishes.trim().replace(/^ */gm, `${minutesAgo} served `))
  const paidAt = new Date(openedAt.getTime() + stayed * 60_000).toISOString()
  for (const line of session.lines) {
    // The wishes come last and win, which is how a line seeded as served ends up cancelled.
    Object.assign(
      line,
      { receiptNo, takenBy: cashierLike(venue, takenBy) },
      wishes[line.menuItemId],
    )
    if (receiptNo) line.paidAt = paidAt
  }
  const { takeout, paymentMethod } = session
  // Anything but a card counts as cash here, a missing method included.
  const paidMethod = paymentMethod === 'card' ? paymentMethod : 'cash'
  return [{ ...session, takeout: takeout && { ...takeout, paidAt, paidMethod } }]
}
