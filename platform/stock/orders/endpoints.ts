/*
 * Serves a venue's purchase orders, from generating drafts to sending, cancelling, receiving and
 * printing them. Handlers look up the stored order in the venue's book and change that very
 * object, then publish what has changed. A draft can be sent, and an order not yet received can be
 * received or cancelled; a cancelled one leaves the book instead of getting a status. Receiving
 * reaches furthest, since it also moves stock, card prices and the shopping side.
 */
import { round3, roundMoney } from '../../../src/core/money.ts'
import type {
  OrderGenerationResult,
  PurchaseOrderPrintData,
} from '../../../src/stock/orders/records.ts'
import { Refusal, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import { numberOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { stockKeepers } from '../../venue/rights.ts'
import { settingsOf } from '../../venue/settings.ts'
import { bringIn, changeCard, findCard } from '../cards.ts'
import { purchaseVat } from '../purchaseVat.ts'
import { noteDelivery } from '../shopping.ts'
import { stockChanged } from '../stockChanges.ts'
import { suppliersOf } from '../suppliers.ts'
import { findOrder, ordersOf, orderView, type StoredLine, type StoredOrder } from './book.ts'
import { fillDrafts } from './generating.ts'

function orderList(venue: Venue) {
  return ordersOf(venue)
    .filter(({ comesVia }) => !comesVia)
    .map((order) => orderView(venue, order))
}

/**
 * Drafts pass as well as sent orders, so a draft can be received without having been sent.
 */
function checkOpen(order: StoredOrder) {
  if (order.status === 'received') throw new Refusal(409, 'ORDER_ALREADY_RECEIVED')
}

interface LineChange {
  orderAmount?: unknown
  unitPrice?: unknown
  productId?: unknown
}

function changeLine(call: StaffCall<LineChange>) {
  const { venue, params, body } = call
  const order = findOrder(venue, params.id)
  const line = findById(order.lines, params.itemId)
  checkOpen(order)
  // A card can be assigned even after sending, which matters because receive refuses arrived goods
  // that have none. The branch returns early, so an amount or price sent along with a productId is
  // not applied.
  if (body.productId !== undefined) {
    const card = findCard(venue, body.productId)
    // The amount is counted in the line's unit and is later booked on the card unconverted, so 5
    // kg must not land on a card that counts pieces.
    if (card.unit !== line.unit) throw new Refusal(409, 'PO_PRODUCT_UNIT_MISMATCH')
    line.productId = card.id
    line.unitPrice ??= card.unitPrice ?? null
    return
  }
  if (order.status !== 'draft') throw new Refusal(409, 'ORDER_NOT_OPEN')
  if (body.orderAmount !== undefined) line.orderAmount = round3(numberOf(body.orderAmount, 0))
  if (body.unitPrice !== undefined) {
    line.unitPrice = body.unitPrice === null ? null : numberOf(body.unitPrice, 0)
  }
}

/** A draft that has lost its last line is no order any more. */
function removeLine({ venue, params }: StaffCall) {
  const order = findOrder(venue, params.id)
  const line = findById(order.lines, params.itemId)
  if (order.status !== 'draft') throw new Refusal(409, 'ORDER_NOT_OPEN')
  order.lines = order.lines.filter((one) => one !== line)
  if (!order.lines.length) drop(venue, order)
}

function drop(venue: Venue, order: StoredOrder) {
  // The venue's stored array has to be changed in place. The order must come from this very book:
  // for any other, indexOf gives -1 and splice would take out the last order instead.
  const orders = ordersOf(venue)
  orders.splice(orders.indexOf(order), 1)
}

interface Receipt {
  /**
   * Amounts by line id. A line left out counts as arrived in full, so an empty body receives
   * everything as ordered; 0 says that nothing came.
   */
  received?: Record<string, number>
  /** A purchase document has put the goods on stock already. */
  noStock?: boolean
  intakeId?: string
}

/** Puts what came on stock, and remembers what it cost. */
function store(venue: Venue, order: StoredOrder, line: StoredLine, qty: number) {
  const { purchaseVatRate, categorySlug, id } = findCard(venue, line.productId)
  const vatRate = purchaseVatRate ?? purchaseVat(categorySlug)
  const unitNet = line.unitPrice
  // A net price of 10 at 8 percent gives 10.80 gross. A net price of null or 0 passes through as
  // it is, and the card then keeps the prices it had.
  const unitGross = unitNet && roundMoney(unitNet * (1 + vatRate / 100))
  const price = { priceBasis: 'net' as const, unitNet, unitGross, vatRate }
  const supplier = suppliersOf(venue).find((one) => one.id === order.supplierId)
  const sourceName = supplier?.name ?? order.ref
  bringIn(venue, id, qty, { sourceKind: 'order', sourceName, ...price })
  if (unitNet) changeCard(venue, id, { unitPrice: unitNet, lastGrossPrice: unitGross })
}

function receive(call: StaffCall<Receipt>) {
  const { venue, params, body } = call
  const order = findOrder(venue, params.id)
  checkOpen(order)
  const { received = {}, noStock = false } = body
  const arrivals = order.lines.map((line) => ({
    line,
    qty: round3(numberOf(received[line.id] ?? line.orderAmount, 0)),
  }))
  // This stands before the loop so that the refusal leaves both the order and the stock untouched.
  // With noStock nothing is booked, so lines without a card are let through.
  const homeless = arrivals.filter(({ line, qty }) => qty > 0 && !line.productId)
  if (homeless.length && !noStock) {
    const items = homeless.map(({ line }) => ({ name: line.name }))
    throw new Refusal(409, 'PO_LINE_NO_PRODUCT', { items })
  }
  for (const { line, qty } of arrivals) {
    line.receivedAmount = qty
    if (!noStock && qty && line.productId) store(venue, order, line, qty)
  }
  noteDelivery(venue, order.lines)
  order.status = 'received'
  order.receivedAt = new Date().toISOString()
  call.publish('orders.changed')
  call.publish('shopping.changed')
  if (!noStock) stockChanged(call)
}

/** What is printed for the supplier. */
function orderDocument(venue: Venue, order: StoredOrder): PurchaseOrderPrintData {
  const { legalName, street, postalCode, city, nip, phone, email } = settingsOf(venue)
  const supplier = suppliersOf(venue).find(({ id }) => id === order.supplierId) ?? null
  const { items, totalValue, belowMin, minOrderValue, expectedDelivery } = orderView(venue, order)
  return {
    order: { ref: order.ref, ...(order.sentAt && { sentAt: order.sentAt }) },
    buyer: { legalName, name: venue.name, street, postalCode, city, nip, phone, email },
    supplier,
    lines: items,
    totalValue,
    currencySymbol: settingsOf(venue).currencySymbol || 'zł',
    belowMin,
    minOrderValue,
    expectedDelivery,
  }
}

/** Changes of a draft are answered with all orders as they stand now. */
function changing<Body>(
  method: 'PATCH' | 'DELETE',
  path: string,
  change: (call: StaffCall<Body>) => void,
): Endpoint {
  // The change runs first: if it throws a Refusal, nothing is published and no list is answered.
  return stockKeepers<Body>(method, path, (call) => {
    change(call)
    call.publish('orders.changed')
    return orderList(call.venue)
  })
}

export const orderEndpoints: Endpoint[] = [
  stockKeepers('GET', '/orders', ({ venue }) => orderList(venue)),

  stockKeepers<{ replaceDrafts?: boolean }>(
    'POST',
    '/orders/generate',
    ({ venue, body, publish }): OrderGenerationResult => {
      const counts = fillDrafts(venue, body.replaceDrafts === true)
      publish('orders.changed')
      publish('shopping.changed')
      return { orders: orderList(venue), ...counts }
    },
  ),

  changing('PATCH', '/orders/:id/items/:itemId', changeLine),
  changing('DELETE', '/orders/:id/items/:itemId', removeLine),

  stockKeepers('POST', '/orders/:id/send', ({ venue, params, publish }) => {
    const order = findOrder(venue, params.id)
    // Sending again is answered without an error and keeps the first sentAt, from which the
    // expected delivery day is counted.
    if (order.status !== 'draft') return
    // An order without lines is refused here too, since every is true of an empty list.
    if (order.lines.every(({ orderAmount }) => !orderAmount)) throw new Refusal(409, 'PO_ALL_EMPTY')
    order.status = 'sent'
    order.sentAt = new Date().toISOString()
    publish('orders.changed')
    publish('shopping.changed')
  }),

  stockKeepers('POST', '/orders/:id/cancel', (call) => {
    const order = findOrder(call.venue, call.params.id)
    checkOpen(order)
    drop(call.venue, order)
    // Nobody waits any longer for what would have come this way.
    for (const venue of call.world.venues) {
      // Both conditions are needed: the same venue may be the go-between in several group orders,
      // and only the partners in the cancelled one lose their orders.
      const waits = ({ comesVia, group }: StoredOrder) =>
        comesVia === call.venue && group?.id === order.group?.id
      // The filter returns a new array, so dropping orders from the book does not disturb the loop
      // over it.
      ordersOf(venue)
        .filter(waits)
        .forEach((one) => drop(venue, one))
    }
    call.publish('orders.changed')
    call.publish('shopping.changed')
  }),

  stockKeepers<Receipt>('POST', '/orders/:id/receive', (call) => {
    receive(call)
  }),

  stockKeepers('GET', '/orders/:id/document', ({ venue, params }) =>
    orderDocument(venue, findOrder(venue, params.id)),
  ),
]
