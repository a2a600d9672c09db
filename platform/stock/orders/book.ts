import { round3, roundMoney, sumMoney } from '../../../src/core/money.ts'
import type { PurchaseOrder, PurchaseOrderLine } from '../../../src/stock/orders/records.ts'
import type { Supplier } from '../../../src/stock/suppliers/records.ts'
import { findById } from '../../server/findById.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { dayLater, venueDay } from '../../venue/clock.ts'
import { ingredientsOf } from '../../recipes/ingredients.ts'
import { cardsOf } from '../cards.ts'
import { documentsOf } from '../documents/book.ts'
import { suppliersOf } from '../suppliers.ts'
import { seedOrders } from './seed.ts'

export interface StoredLine {
  id: string
  /** The need on the shopping list that it answers. */
  needId?: string
  name: string
  productId: string | null
  ingredientId?: string | null
  unit: string
  orderAmount: number
  unitPrice: number | null
  receivedAmount?: number
  splits: PurchaseOrderLine['splits']
}

/** An order as the venue's book keeps it; a cancelled one is no longer in it. */
export interface StoredOrder {
  id: string
  ref: string
  status: PurchaseOrder['status']
  supplierId: string | null
  sentAt?: string
  receivedAt?: string
  group?: PurchaseOrder['group'] & { id: string }
  lines: StoredLine[]
  /** What of it has gone to other venues since it came. */
  passedOn?: { productId: string; venueId: string; qty: number }[]
  /** Another venue has ordered the goods, too, and will pass them on. */
  comesVia?: Venue
}

/** The newest first. */
export const ordersOf = stateOf((venue: Venue): StoredOrder[] => seedOrders(venue))

export function findOrder(venue: Venue, id: unknown): StoredOrder {
  return findById(ordersOf(venue), id)
}

/** Cancelled orders leave the book, but suppliers may have their papers: no number is given twice. */
const numbersOf = stateOf((venue: Venue) => ({ last: seedOrders(venue).length }))

export function nextRef(venue: Venue): string {
  const month = venueDay(venue).slice(0, 7).replace('-', '/')
  return `ZAM/${month}/${String(++numbersOf(venue).last).padStart(3, '0')}`
}

/** The first of the supplier's days on which goods ordered on this day can come. */
export function deliveryDay(
  { deliveryDays, leadTimeDays }: Pick<Supplier, 'deliveryDays' | 'leadTimeDays'>,
  orderedOn: string,
): string {
  const days = deliveryDays.split(',').filter(Boolean).map(Number)
  const soonest = dayLater(orderedOn, Math.max(1, leadTimeDays))
  const week = [0, 1, 2, 3, 4, 5, 6].map((ahead) => dayLater(soonest, ahead))
  return week.find((day) => days.includes(new Date(day).getUTCDay())) ?? soonest
}

function expectedOn(venue: Venue, order: StoredOrder): string | null {
  const supplier = suppliersOf(venue).find(({ id }) => id === order.supplierId)
  if (!supplier || supplier.isSelfPurchase || order.status === 'received') return null
  const orderedOn = order.sentAt ? venueDay(venue, new Date(order.sentAt)) : venueDay(venue)
  return deliveryDay(supplier, orderedOn)
}

function daysLate(venue: Venue, order: StoredOrder): number {
  const expected = order.status === 'sent' && expectedOn(venue, order)
  if (!expected) return 0
  const late = Date.parse(venueDay(venue)) - Date.parse(expected)
  return Math.max(0, late / 86_400_000)
}

/** The supplier's goods may have been booked already, from the paper that came with them. */
function documentsSince(venue: Venue, { supplierId, sentAt = '' }: StoredOrder) {
  return documentsOf(venue)
    .filter((one) => one.supplierId === supplierId && !one.withdrawnAt && one.createdAt > sentAt)
    .map(({ id, number, purchasedAt }) => ({ id, number, purchasedAt }))
}

/** How much of a good another venue has got, or all of them together. */
export function passedOn(
  { passedOn: passed = [] }: StoredOrder,
  good: string | null,
  venue?: string,
): number {
  const gone = passed.filter(
    ({ productId, venueId }) => productId === good && (!venue || venueId === venue),
  )
  return round3(gone.reduce((sum, { qty }) => sum + qty, 0))
}

/** More than came can't be passed on. */
function waitsForOthers(order: StoredOrder): boolean {
  return order.lines.some(({ productId, splits, receivedAmount = 0 }) => {
    const planned = splits.reduce((sum, { amount }) => sum + amount, 0)
    return passedOn(order, productId) < Math.min(round3(planned), receivedAmount)
  })
}

export function lineView(venue: Venue, line: StoredLine): PurchaseOrderLine {
  const { id, name, productId, ingredientId, unit, orderAmount, unitPrice, splits } = line
  const { receivedAmount } = line
  const card = cardsOf(venue).get(productId ?? '')
  const ingredient = ingredientsOf(venue).get(card?.ingredientId ?? '')
  const { packSize = 1 } = card ?? {}
  const packLabel = packSize > 1 ? card?.packLabel || `${packSize} ${unit}` : ''
  return {
    id,
    name,
    productId,
    unit,
    orderAmount,
    unitPrice,
    splits,
    packSize,
    packLabel,
    priceBasis: 'net',
    lineTotal: roundMoney(orderAmount * (unitPrice ?? 0)),
    ...(card && { productName: card.name }),
    ...(packLabel && { packs: Math.max(1, Math.ceil(round3(orderAmount / packSize))) }),
    // That a kilogram has 1000 grams is known, and that a piece is one piece.
    ...(ingredient &&
      !(ingredient.unit === 'pcs' && card?.ingredientPerUnit === 1) &&
      !['kg', 'g', 'l', 'ml'].includes(unit) && {
        contentPerUnit: card?.ingredientPerUnit ?? null,
        contentUnit: ingredient.unit,
      }),
    ...(ingredientId && { refType: 'ingredient', refId: ingredientId }),
    ...(receivedAmount !== undefined && {
      receivedAmount,
      receivedLineTotal: roundMoney(receivedAmount * (unitPrice ?? 0)),
    }),
  }
}

export function orderView(venue: Venue, order: StoredOrder): PurchaseOrder {
  const supplier = suppliersOf(venue).find(({ id }) => id === order.supplierId)
  const { name = null, isSelfPurchase = false, minOrderValue = 0 } = supplier ?? {}
  const items = order.lines.map((line) => lineView(venue, line))
  const totalValue = sumMoney(items.map(({ lineTotal }) => lineTotal))
  const hasSplits = items.some(({ splits }) => splits.length > 0)
  const isReceived = order.status === 'received'
  return {
    id: order.id,
    status: order.status,
    supplierId: supplier?.id ?? null,
    supplierName: name,
    supplierSelf: isSelfPurchase,
    group: order.group && { mode: order.group.mode, others: order.group.others },
    // What is there already needs no more of anything.
    belowMin: !isReceived && totalValue < minOrderValue,
    minOrderValue,
    lateDays: daysLate(venue, order),
    expectedDelivery: expectedOn(venue, order),
    totalValue,
    receivedTotal: isReceived
      ? sumMoney(items.map(({ receivedLineTotal = 0 }) => receivedLineTotal ?? 0))
      : null,
    items,
    hasSplits,
    splitsPending: isReceived && waitsForOthers(order),
    recentDocs: order.status === 'sent' ? documentsSince(venue, order) : [],
  }
}
