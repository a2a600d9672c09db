/*
 * Shows an owner the draft orders of their venues side by side by supplier, takes corrected
 * amounts, and sends the drafts for one supplier together as a group. Drafts are read from each
 * venue's order book and matched by keyOf(), since each venue has its own supplier records. On
 * sending, either every venue's draft goes out as it is, or gather() adds them up into one order
 * of a hub venue. The groups are kept per world with the document made at sending, while what has
 * been received is looked up in the order books each time.
 */
import { groupBy } from '../../../src/core/groupBy.ts'
import { round3, roundMoney, sumMoney } from '../../../src/core/money.ts'
import type {
  DocumentParty,
  GroupDelivery,
  GroupOrderBoard,
  PrintedDelivery,
  PurchaseOrderPrintData,
} from '../../../src/stock/orders/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import { choiceOf, numberOf, textsOf } from '../../server/inputs.ts'
import { newId, stateOf, type Venue, type World } from '../../server/world.ts'
import { sistersOf } from '../../venue/network.ts'
import { settingsOf } from '../../venue/settings.ts'
import { activeCards } from '../cards.ts'
import { suppliersOf } from '../suppliers.ts'
import {
  findOrder,
  lineView,
  nextRef,
  ordersOf,
  type StoredLine,
  type StoredOrder,
} from './book.ts'
import { fillDrafts } from './generating.ts'

interface SentGroup {
  id: string
  createdAt: string
  supplierName: string
  mode: GroupDelivery
  hub: Venue | null
  venues: Venue[]
  orders: { venue: Venue; id: string }[]
  /** As it went to the supplier. */
  document: PurchaseOrderPrintData
}

/** The newest first. */
const groupsOf = stateOf((_world: World): SentGroup[] => [])

/**
 * Keeps the order of the world's venues and includes the caller's own. The handlers below look
 * venues up in this list, so an id sent by the browser counts only if it belongs to it.
 */
function network(call: StaffCall): Venue[] {
  if (call.role !== 'owner') throw new Refusal(403, 'GROUP_ORDER_OWNER_ONLY')
  const sisters = sistersOf(call)
  return call.world.venues.filter((venue) => venue === call.venue || sisters.includes(venue))
}

/**
 * Gives undefined when the supplier is unknown or a self-purchase, and draftsOf() then leaves the
 * draft out of group orders.
 */
function supplierOf(venue: Venue, { supplierId }: StoredOrder) {
  return suppliersOf(venue).find(({ id, isSelfPurchase }) => id === supplierId && !isSelfPurchase)
}

/** Venues keep their own lists of suppliers: the tax number tells who is the same. */
function keyOf({ nip, name }: { nip: string; name: string }): string {
  // Only digits count, so "12-34" and "1234" give one key. With no digit at all the name decides:
  // " Targ " becomes "targ".
  return nip.replace(/\D/g, '') || name.trim().toLowerCase()
}

function draftsOf(venue: Venue) {
  return ordersOf(venue).flatMap((order) => {
    const supplier = order.status === 'draft' ? supplierOf(venue, order) : undefined
    // An empty array vanishes in flatMap, so orders past the draft state drop out here together
    // with drafts that have no usable supplier.
    return supplier ? { venue, order, supplier, key: keyOf(supplier) } : []
  })
}

function board(call: StaffCall): GroupOrderBoard {
  const venues = network(call)
  // Each entry pairs a key with the drafts under it. The name and minimum order value shown come
  // from the first of them, even if another venue has noted something else.
  const drafts = [...groupBy(venues.flatMap(draftsOf), ({ key }) => key)]
  const groups = groupsOf(call.world).filter((group) => group.venues.includes(call.venue))
  return {
    suppliers: drafts.map(([key, parts]) => ({
      key,
      name: parts[0]?.supplier.name ?? '',
      minOrderValue: parts[0]?.supplier.minOrderValue ?? 0,
      parts: [...groupBy(parts, ({ venue }) => venue)].map(([venue, own]) => ({
        venueId: venue.id,
        items: own.flatMap(({ order }) =>
          order.lines.map((line) => ({ ...lineView(venue, line), orderId: order.id })),
        ),
      })),
    })),
    venues: venues.map(({ id, name }) => ({ id, name })),
    currencySymbol: settingsOf(call.venue).currencySymbol || 'zł',
    history: groups.map(({ id, createdAt, supplierName, mode, hub, document, ...group }) => ({
      id,
      createdAt,
      supplierName,
      mode,
      hubVenueName: hub?.name ?? null,
      venues: group.venues.map(({ name }) => name),
      received: group.orders.filter(isReceived).length,
      orders: group.orders.length,
      totalValue: document.totalValue,
    })),
  }
}

/**
 * With a hub the group lists just the hub's order, so the board counts 0 of 1 and then 1 of 1. An
 * order that has left the book counts as not received.
 */
function isReceived({ venue, id }: SentGroup['orders'][number]): boolean {
  return ordersOf(venue).some((order) => order.id === id && order.status === 'received')
}

function company(venue: Venue): DocumentParty {
  const { legalName, street, postalCode, city, nip, phone, email } = settingsOf(venue)
  return { legalName, name: venue.name, street, postalCode, city, nip, phone, email }
}

type Draft = ReturnType<typeof draftsOf>[number]

/**
 * Changes the stored order itself. The time is that of the group, so its orders all carry the same
 * one.
 */
function markSent({ id, mode, venues, createdAt }: SentGroup, venue: Venue, order: StoredOrder) {
  const others = venues.filter((one) => one !== venue).map(({ name }) => name)
  Object.assign(order, { status: 'sent', sentAt: createdAt, group: { id, mode, others } })
}

/**
 * Case and outer spaces don't matter, but the unit must match exactly: the same oil in litres and
 * in kilograms stays two lines, as their amounts can't be added.
 */
const isSameGood = (line: StoredLine, { name, unit }: StoredLine) =>
  line.name.trim().toLowerCase() === name.trim().toLowerCase() && line.unit === unit

/** Everything goes to one venue, whose order says what of it is for the others. */
function gather(hub: Venue, drafts: readonly Draft[]): StoredOrder {
  // The hub's own draft is extended in place if there is one. Otherwise a new order is put at the
  // front of its book, with the hub's own record of the supplier found by key, or null if it has
  // none.
  const own = drafts.find(({ venue }) => venue === hub)
  const supplier = suppliersOf(hub).find((one) => keyOf(one) === drafts[0]?.key)
  const order: StoredOrder = own?.order ?? {
    id: newId(),
    ref: nextRef(hub),
    status: 'draft',
    supplierId: supplier?.id ?? null,
    lines: [],
  }
  if (!own) ordersOf(hub).unshift(order)
  for (const { venue, order: theirs } of drafts) {
    // The hub's own goods are in the common order already and would be counted twice.
    if (venue === hub) continue
    for (const line of theirs.lines) {
      let common = order.lines.find((one) => isSameGood(one, line))
      if (!common) {
        // A productId is valid only in the venue the line comes from, so the hub's card is sought
        // by name and unit. Without a match the line stays without a card.
        const isSameCard = ({ name, unit }: { name: string; unit: string }) =>
          name === lineView(venue, line).productName && unit === line.unit
        const productId = activeCards(hub).find(isSameCard)?.id ?? null
        // The copy starts at 0 because the amount is added just below, as for a line that was
        // there before. It needs an id of its own, and a list of splits not shared with the
        // sister's line.
        common = { ...line, id: newId(), needId: undefined, productId, orderAmount: 0, splits: [] }
        order.lines.push(common)
      }
      // If the hub wants 10 and two sisters 4 and 2.5, the line ends at 16.5 with splits of 4 and
      // 2.5. The hub's share is what the splits leave, here 10, and has no split itself.
      common.orderAmount = round3(common.orderAmount + line.orderAmount)
      const split = { venueId: venue.id, venueName: venue.name, amount: line.orderAmount }
      common.splits = [...common.splits, split]
    }
  }
  return order
}

function section(venue: Venue, order: StoredOrder): PrintedDelivery {
  const lines = order.lines.map((line) => lineView(venue, line))
  const totalValue = sumMoney(lines.map(({ lineTotal }) => lineTotal))
  return { venue: company(venue), company: company(venue), lines, totalValue }
}

interface GroupOrderInput {
  supplierKey?: unknown
  venueIds?: unknown
  mode?: unknown
  hubVenueId?: unknown
}

/**
 * The refusals written here come before the first change to an order. Then the drafts are pruned,
 * gathered if there is a hub, printed into sections, and marked as sent last, once the group they
 * refer to exists.
 */
function sendGroup(call: StaffCall<GroupOrderInput>): { groupId: string } {
  const venues = network(call)
  const { world, venue: here, body } = call
  const mode = choiceOf(body.mode, ['each', 'hub'])
  const wanted = textsOf(body.venueIds)
  const drafts = venues
    .filter(({ id }) => wanted.includes(id))
    .flatMap(draftsOf)
    .filter(({ key }) => key === body.supplierKey)
  // Sought among all venues of the owner, not just the chosen ones: a hub may take in goods
  // without ordering any itself.
  const hub = mode === 'hub' ? (venues.find(({ id }) => id === body.hubVenueId) ?? null) : null
  if (mode === 'hub' && !hub) throw new Refusal(400, 'GROUP_ORDER_HUB_REQUIRED')
  const filled = drafts.filter(({ order }) => order.lines.some((line) => line.orderAmount > 0))
  const [first] = filled
  if (!first) throw new Refusal(409, 'GROUP_ORDER_NOTHING')

  // What nobody wants now stays on the shopping lists.
  for (const { venue, order } of drafts) {
    // Has to precede gather(), which would carry lines of 0 over into the common order. A draft in
    // filled keeps at least one line, so only the others can end up empty and leave the book.
    order.lines = order.lines.filter(({ orderAmount }) => orderAmount > 0)
    if (!order.lines.length) ordersOf(venue).splice(ordersOf(venue).indexOf(order), 1)
  }
  // Without a hub this is null, and the pruned drafts are the deliveries themselves.
  const common = hub && gather(hub, filled)
  const deliveries = common ? [{ venue: hub, order: common }] : filled
  const sections = deliveries.map(({ venue, order }) => section(venue, order))
  // The group's number is read from the length before the new group is added: after two groups
  // comes ZB/003.
  const groups = groupsOf(world)
  const createdAt = new Date().toISOString()
  const group: SentGroup = {
    id: newId(),
    createdAt,
    supplierName: first.supplier.name,
    mode,
    hub,
    venues: [...new Set(filled.map(({ venue }) => venue))],
    orders: deliveries.map(({ venue, order }) => ({ venue, id: order.id })),
    document: {
      group: { ref: `ZB/${String(groups.length + 1).padStart(3, '0')}`, createdAt },
      buyer: company(here),
      supplier: first.supplier,
      lines: [],
      sections,
      totalValue: sumMoney(sections.map(({ totalValue }) => roundMoney(totalValue))),
      currencySymbol: settingsOf(here).currencySymbol || 'zł',
    },
  }
  // A hub's order may be new and so missing from filled, which is why both lists are walked. An
  // order that stands in both is marked twice with the same values.
  for (const { venue, order } of [...filled, ...deliveries]) {
    markSent(group, venue, order)
    // A sister's order stays in her book as sent. notePassedOn() finds it later by comesVia and
    // the group's id, and takes it out.
    if (hub && venue !== hub) order.comesVia = hub
  }
  groups.unshift(group)
  // The group's venues are those with goods of their own, so a hub that ordered nothing has to be
  // added to hear of its new order.
  tell(world, [...group.venues, ...(hub ? [hub] : [])])
  return { groupId: group.id }
}

function tell({ events }: World, venues: readonly Venue[]) {
  for (const { id: venueId } of new Set(venues)) {
    events.publish('orders.changed', {}, { venueId })
    events.publish('shopping.changed', {}, { venueId })
  }
}

interface CellChange {
  venueId?: unknown
  orderId?: unknown
  itemId?: unknown
  orderAmount?: unknown
}

export const groupOrderEndpoints: Endpoint[] = [
  staff('GET', '/group-orders', board),

  staff<CellChange>('PATCH', '/group-orders/items', (call) => {
    const { venueId, orderId, itemId, orderAmount } = call.body
    const venue = findById(network(call), venueId)
    const order = findOrder(venue, orderId)
    if (order.status !== 'draft') throw new Refusal(409, 'GROUP_ORDER_NOT_FOUND')
    // An amount of 0 leaves the line in the draft, and it falls away only when the group is sent.
    findById(order.lines, itemId).orderAmount = round3(numberOf(orderAmount, 0))
    tell(call.world, [venue])
    return board(call)
  }),

  staff('POST', '/group-orders/regenerate', (call) => {
    const venues = network(call)
    for (const venue of venues) fillDrafts(venue, true)
    tell(call.world, venues)
    return board(call)
  }),

  staff<GroupOrderInput>('POST', '/group-orders', sendGroup),

  staff('GET', '/group-orders/:id/document', (call) => {
    const venues = network(call)
    // Prices and suppliers of other owners stay theirs.
    const own = groupsOf(call.world).filter((group) =>
      group.venues.some((venue) => venues.includes(venue)),
    )
    // Searched among the owner's groups alone, so the id of somebody else's group is treated like
    // one that doesn't exist.
    return findById(own, call.params.id).document
  }),
]
