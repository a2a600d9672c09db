/*
 * Turns a visit of the book into the closed or cancelled session that the service would have left
 * behind. The visit's channel decides whether it gets a table, a place at the bar or takeout
 * details, and its lines are matched with the venue's dishes for names and stations. The visit
 * itself isn't changed.
 */
import { sumMoney } from '../../../src/core/money.ts'
import { cashiersOf } from '../../fiscal/cashiers.ts'
import { barsOf, tableByLabel } from '../../floor/plan.ts'
import { findDish } from '../../menu/menu.ts'
import type { Venue } from '../../server/world.ts'
import type { SessionLine, TableSession } from '../../service/records.ts'
import { newSession } from '../../service/tables/newSession.ts'
import type { TakeoutDetails } from '../../takeout/records.ts'
import type { Visit, VisitLine } from './records.ts'
import { deliveryFee } from './seed/parties.ts'

/**
 * Has to equal the 1 that the seeded charges add for a bag, or the packaging worked out below
 * would be wrong.
 */
const bagFee = 1

/**
 * The id comes from the visit and the line's position, so it stays the same each time the order is
 * made. Discounts go from whole units to hundredths, rounded because 0.29 * 100 falls just short
 * of 29.
 */
function orderLine(venue: Venue, visit: Visit, line: VisitLine, index: number): SessionLine {
  const { item } = findDish(venue, line.menuItemId)
  return {
    id: `${visit.id}-${index + 1}`,
    menuItemId: item.id,
    name: item.name,
    qty: line.qty,
    unitPrice: line.unitPrice,
    discountMinor: Math.round(line.discount * 100),
    status: line.cancelled ? 'cancelled' : 'served',
    options: [],
    optionIds: [],
    portionFactor: line.portionFactor ?? 1,
    createdAt: line.orderedAt,
    readyAt: line.readyAt,
    stationId: item.prepStationId,
    addOn: false,
    chat: [],
    billNo: line.billNo,
    receiptNo: line.receiptNo,
    paidAt: line.cancelled ? undefined : visit.paidAt,
    cancelledById: line.cancelledBy,
    lostGoods: line.afterUse,
  }
}

/**
 * The visit keeps one sum of charges, so packaging is what remains after the bag and the delivery:
 * 13.9 brought by the venue's own courier is 9.9 + 1 + 3. With a provider no delivery fee is taken
 * out. Without charges the three amounts are left out.
 */
function takeoutOf({ channel, pickupCode, provider, charges = 0, paidAt }: Visit): TakeoutDetails {
  const brought = channel === 'delivery' && !provider ? deliveryFee : 0
  return {
    channel: channel === 'pickup' || channel === 'delivery' ? channel : 'counter',
    serveMode: channel === 'counter' ? 'here' : 'togo',
    pickupCode: pickupCode ?? '',
    payment: provider ? 'aggregator' : 'at_register',
    provider,
    paidAt,
    ...(charges > 0 && {
      bagFee,
      deliveryFee: brought,
      packagingTotal: sumMoney([charges, -bagFee, -brought]),
    }),
  }
}

/** A visit of the book as the order that searches and receipts show. */
export function orderOfVisit(venue: Venue, visit: Visit): TableSession {
  const { id, channel, startAt: openedAt, splitCount = 0, tableLabel, stoolNo, staffId } = visit
  // The map leads from name to user id, so it is searched backwards. Nobody found leaves the taker
  // undefined.
  const [taker] = [...cashiersOf(venue)].find(([, userId]) => userId === staffId) ?? []
  const isSeated = channel === 'table' || channel === 'bar'
  return newSession(isSeated ? channel : 'takeout', {
    id,
    openedAt,
    status: visit.status === 'cancelled' ? 'cancelled' : 'closed',
    ...(channel === 'table' && { tableId: tableByLabel(venue, tableLabel ?? '')?.id }),
    ...(channel === 'bar' && { barElementId: barsOf(venue)[0]?.id, stoolNo }),
    ...(!isSeated && { takeout: takeoutOf(visit) }),
    splitCount,
    // Another company has collected the money, and hands it over by bank transfer.
    paymentMethod: visit.method === 'prepaid' ? 'card' : visit.method,
    tipsPaid: visit.tip ?? 0,
    lines: visit.lines.map((line, index) => ({
      ...orderLine(venue, visit, line, index),
      takenBy: visit.self ? 'morenta' : taker,
    })),
  })
}
