/*
 * Moves goods from one venue to a sister venue and keeps a record that both can read. transfer
 * checks every line first, then send takes the goods out here and brings them in there, creating a
 * card where no name matches. The record goes into one book shared by the whole world, from which
 * transfersSeenBy gives each venue its own view. A transfer can also be tied to an order or a
 * purchase, so that what was passed on can be followed up.
 */
import { round3, roundMoney, sumMoney } from '../../src/core/money.ts'
import type {
  StockTransfer,
  StockTransferInput,
  StockTransferLine,
  TransferMatch,
} from '../../src/stock/transfers/records.ts'
import { unitFactor } from '../../src/stock/units.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { without } from '../server/without.ts'
import { newId, stateOf, type Venue, type World } from '../server/world.ts'
import { venueDay } from '../venue/clock.ts'
import { sistersOf } from '../venue/network.ts'
import { stockKeepers } from '../venue/rights.ts'
import { addCard } from './cardEditing.ts'
import { activeCards, bringIn, findCard, takeOut } from './cards.ts'
import { deliveryToPassOn, notePassedOn } from './orders/passingOn.ts'
import { findOrder } from './orders/book.ts'
import { findDocument } from './documents/book.ts'
import { goodsToPassOn } from './documents/passingOn.ts'
import type { StockCard } from './records.ts'
import { seedTransfers } from './seed/transfers.ts'
import { stockChanged } from './stockChanges.ts'

/** One book for all venues: what leaves one arrives at another. The newest first. */
const transfersOf = stateOf((world: World) => seedTransfers(world))

/**
 * Only sisters of the calling venue are searched, so any other venue's id gives the same 404 as an
 * unknown one.
 */
function receiver(call: StaffCall, id: unknown): Venue {
  const venue = sistersOf(call).find((one) => one.id === id)
  if (!venue) throw new Refusal(404, 'NOT_FOUND')
  return venue
}

/** The other venue's card of the same good. */
function cardThere(venue: Venue, { name }: StockCard): StockCard | undefined {
  return activeCards(venue).find((card) => card.name.toLowerCase() === name.toLowerCase())
}

function match(card: StockCard, target: StockCard | undefined): TransferMatch {
  const { name, unit } = target ?? card
  // The factor says how many units there make one unit here. Without a target the card's own name
  // and unit are used, as a new card would get them.
  const factor = unitFactor(card.unit, unit) ?? 1
  return { productId: card.id, toProductId: target?.id, toName: name, toUnit: unit, factor }
}

/** One good leaves here and arrives there, at its price. */
function send(from: Venue, to: Venue, card: StockCard, qty: number): StockTransferLine {
  const known = cardThere(to, card)
  const { name, unit, categorySlug, purchaseVatRate, lastGrossPrice, unitPrice } = card
  const goods = { name, unit, categorySlug: categorySlug ?? '', purchaseVatRate }
  const target = known ?? addCard(to, { ...goods, grossPrice: lastGrossPrice })
  const { factor } = match(card, target)
  const toQty = round3(qty * factor)
  takeOut(from, card.id, qty)
  // Prices are divided by the factor while the quantity is multiplied by it, which keeps the
  // value. 500 g sent to a card in kg have the factor 0.001: 0.5 kg arrive, and 0.02 per g becomes
  // 20 per kg. A missing price stays missing.
  bringIn(to, target.id, toQty, {
    sourceKind: 'transfer',
    sourceName: from.name,
    vatRate: purchaseVatRate,
    unitGross: lastGrossPrice && roundMoney(lastGrossPrice / factor),
    unitNet: unitPrice && roundMoney(unitPrice / factor),
  })
  const value = roundMoney((unitPrice ?? 0) * qty)
  return { name, qty, unit, toQty, toUnit: target.unit, value, createdCard: !known }
}

function transfer(call: StaffCall<StockTransferInput>) {
  const { world, venue, user, body } = call
  const to = receiver(call, body.toVenueId)
  const sent = (body.lines ?? [])
    .map(({ productId, qty }) => ({ card: findCard(venue, productId), qty: numberOf(qty, 0) }))
    .filter(({ qty }) => qty > 0)
  if (!sent.length) throw new Refusal(400, 'TRANSFER_EMPTY')
  // Nothing leaves before everything is known to be there.
  for (const { card, qty } of sent) {
    const { name, quantity: onHand, unit } = card
    if (qty > onHand) throw new Refusal(409, 'TRANSFER_EXCEEDS_STOCK', { name, onHand, unit })
  }
  // The order is looked up before any goods move, so a lookup that fails leaves both stocks
  // untouched.
  const order = body.sourceOrderId ? findOrder(venue, body.sourceOrderId) : undefined
  const lines = sent.map(({ card, qty }) => send(venue, to, card, qty))
  const transfers = transfersOf(world)
  // The number is worked out before the record is inserted, so a book of 3 gives number 4. Venues
  // share this numbering, and it stays unique only as long as no record is removed.
  transfers.unshift({
    id: newId(),
    number: transfers.length + 1,
    date: venueDay(venue),
    createdAt: new Date().toISOString(),
    createdByName: user.firstName,
    totalValue: sumMoney(lines.map(({ value = 0 }) => value)),
    from: venue,
    to,
    lines,
    purchaseId: body.sourcePurchaseId,
    goods: sent.map(({ card, qty }) => ({ productId: card.id, qty })),
  })
  stockChanged(call)
  call.publish('transfers.changed')
  // The receiving venue has to be named here, because its stock changed although the call came
  // from another venue.
  world.events.publish('stock.changed', {}, { venueId: to.id })
  world.events.publish('transfers.changed', {}, { venueId: to.id })
  // A purchase needs no such note: its id and the goods are in the record, from which the purchase
  // endpoint works out what is left.
  if (!order) return
  notePassedOn(
    order,
    to,
    sent.map(({ card, qty }) => ({ productId: card.id, venueId: to.id, qty })),
  )
  call.publish('orders.changed')
  world.events.publish('shopping.changed', {}, { venueId: to.id })
}

function transfersSeenBy({ world, venue }: StaffCall): StockTransfer[] {
  // Venues are compared by identity, so the book has to hold the venue objects themselves and not
  // copies. These objects and the internal fields are stripped before the reply.
  return transfersOf(world)
    .filter(({ from, to }) => from === venue || to === venue)
    .map((one) => ({
      ...without(one, 'from', 'to', 'purchaseId', 'goods'),
      direction: one.from === venue ? 'out' : 'in',
      fromVenueName: one.from.name,
      toVenueName: one.to.name,
    }))
}

export const transferEndpoints: Endpoint[] = [
  staff('GET', '/stock-transfers/targets', (call) =>
    sistersOf(call).map(({ id, name }) => ({ id, name })),
  ),

  staff('GET', '/stock-transfers/match', (call): TransferMatch[] => {
    const to = receiver(call, call.query.get('to'))
    // Splitting an empty text gives one empty id, which the filter removes.
    const ids = (call.query.get('products') ?? '').split(',').filter(Boolean)
    const cards = ids.map((id) => findCard(call.venue, id))
    return cards.map((card) => match(card, cardThere(to, card)))
  }),

  stockKeepers('POST', '/stock-transfers', transfer),

  stockKeepers('GET', '/stock-transfers/order/:id', ({ venue, params }) =>
    deliveryToPassOn(venue, findOrder(venue, params.id)),
  ),

  staff('GET', '/stock-transfers', (call) => {
    // Without a month the prefix is empty, and every date starts with that, so all transfers are
    // returned.
    const month = call.query.get('month') ?? ''
    return transfersSeenBy(call).filter(({ date }) => date.startsWith(month))
  }),

  staff('GET', '/stock-transfers/months', (call) => [
    ...new Set(transfersSeenBy(call).map(({ date }) => date.slice(0, 7))),
  ]),

  /** What of a purchase can still be passed on, and where some of it went. */
  stockKeepers('GET', '/stock-transfers/purchase/:id', (call) => {
    const document = findDocument(call.venue, call.params.id)
    const made = transfersOf(call.world).filter(({ purchaseId }) => purchaseId === document.id)
    // The views no longer carry purchaseId, so they are picked by the ids of the matching records.
    const ids = new Set(made.map(({ id }) => id))
    const rows = goodsToPassOn(
      call.venue,
      document,
      made.flatMap(({ goods = [] }) => goods),
    )
    return { rows, transfers: transfersSeenBy(call).filter(({ id }) => ids.has(id)) }
  }),
]
