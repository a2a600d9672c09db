/*
 * Builds a venue's shopping list afresh from its needs, its orders and what people said about
 * them. Per venue, only a book is stored: entries written by hand, and marks keyed by the id of a
 * need. shoppingList drops marks whose need has ended, hides needs that are ordered or cleared,
 * and splits the rest into what to buy now and what waits for the next order. The endpoints that
 * write change the book and then publish shopping.changed.
 */
import { round3 } from '../../src/core/money.ts'
import type { OrderedEntry, ShoppingEntry, ShoppingList } from '../../src/stock/shopping/records.ts'
import { packageUnits } from '../../src/stock/units.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { without } from '../server/without.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { stockKeepers } from '../venue/rights.ts'
import { needsOf, type Need } from './needs.ts'
import { activeCards } from './cards.ts'
import { ordersOf, orderView, type StoredLine, type StoredOrder } from './orders/book.ts'

/** What people said about a need. It is forgotten once the need has ended. */
interface Mark {
  status?: 'todo' | 'bought'
  buyAmount?: number
  /** Moved by hand to the list of now, or to that of the next order. */
  moved?: 'promoted' | 'demoted'
  /**
   * Hides the need until its mark is deleted, which happens when the need ends or a delivery for
   * it is noted.
   */
  cleared?: boolean
  /** Of what was ordered last, only a part came. */
  partial?: Pick<ShoppingEntry, 'receivedAmount' | 'partialFrom'>
}

interface ShoppingBook {
  manual: ShoppingEntry[]
  marks: Map<string, Mark>
}

const bookOf = stateOf((_venue: Venue): ShoppingBook => ({ manual: [], marks: new Map() }))

/** Bought in whole packs, and at least one. */
function purchase({ card, amount, least }: Need): Partial<ShoppingEntry> {
  if (!card) return {}
  const { unit, packSize, packLabel, categorySlug, id, name, supplierId } = card
  // Rounding comes before Math.ceil, so that a floating-point remainder such as 3.0000000000000004
  // does not cost an extra pack. A need of 7 with packs of 5 gives 1.4, so 2 packs and a buyAmount
  // of 10; an amount of 0 still gives one pack.
  const packs = Math.max(1, Math.ceil(round3(amount / packSize)))
  return {
    buyAmount: packs * packSize,
    buyUnit: unit,
    minAmount: round3(Math.max(0, least)),
    ...(packSize > 1 && { packs, packLabel: packLabel || `${packSize} ${unit}` }),
    categorySlug,
    productId: id,
    productName: name,
    ...(supplierId && { supplierId }),
  }
}

/**
 * The order of the spreads decides who wins: an amount set by hand replaces the one from purchase,
 * and partial comes last. An urgent need gets worst 'critical', which shoppingList reads to put it
 * on the list of now.
 */
function entryOf(venue: Venue, need: Need, mark: Mark = {}): ShoppingEntry {
  const { id, name, ingredientId, card, amount, isUrgent, meal } = need
  const ingredient = ingredientsOf(venue).get(ingredientId ?? '')
  const { status = 'todo', buyAmount, moved, partial } = mark
  return {
    id,
    name,
    status,
    source: meal ? 'buffet' : 'stock',
    ...meal,
    ingredientId,
    ...(card
      ? purchase(need)
      : { rawAmount: Math.ceil(amount), rawUnit: ingredient?.unit, needsCard: true }),
    categorySlug: card?.categorySlug ?? ingredient?.categorySlug ?? null,
    ...(buyAmount !== undefined && { buyAmount }),
    ...(isUrgent && { worst: 'critical' }),
    ...(moved && { [moved]: true }),
    ...(status === 'bought' && { bought: true }),
    ...partial,
  }
}

/** What was missing in a delivery is to be bought again, whatever was said of the need before. */
export function noteDelivery(venue: Venue, lines: readonly StoredLine[]) {
  const book = bookOf(venue)
  for (const { needId, orderAmount, receivedAmount = 0 } of lines) {
    if (!needId) continue
    // This happens even when nothing came, so a need marked as bought or cleared counts as open
    // again.
    book.marks.delete(needId)
    if (!receivedAmount) continue
    const own = book.manual.find(({ id }) => id === needId)
    book.manual = book.manual.filter((entry) => entry !== own)
    if (receivedAmount >= orderAmount) continue
    const partial = { receivedAmount, partialFrom: orderAmount }
    // Of 10 ordered and 4 received, 6 are still to be bought, while 4 and 10 are kept as
    // receivedAmount and partialFrom.
    const buyAmount = round3(orderAmount - receivedAmount)
    if (own) book.manual.push({ ...own, buyAmount, ...partial })
    else book.marks.set(needId, { buyAmount, partial })
  }
}

/** What somebody wrote down by hand can be ordered once there is a card of that name. */
function putOffEntry(venue: Venue, entry: ShoppingEntry): ShoppingEntry {
  const { name, buyUnit } = entry
  const card = activeCards(venue).find(
    (one) => one.name.toLowerCase() === name.toLowerCase() && (!buyUnit || one.unit === buyUnit),
  )
  if (!card) return { ...entry, needsCard: true }
  const { id: productId, unit, packSize: buyAmount, categorySlug } = card
  // The entry is spread after buyAmount, so an amount written by hand wins and one pack is only
  // the default. The card's unit replaces that of the entry.
  return { buyAmount, ...entry, buyUnit: unit, productId, categorySlug }
}

/** What is on its way, with the order that brings it. */
function orderedGoods(venue: Venue): OrderedEntry[] {
  const onTheirWay = ({ status }: StoredOrder) => status === 'sent'
  return ordersOf(venue)
    .filter(onTheirWay)
    .flatMap((order) => {
      const { id, supplierName, expectedDelivery, lateDays } = orderView(venue, order)
      // A line's needId becomes the id of the entry, which is how shoppingList knows which needs
      // are already on order. Lines with an orderAmount of 0 are left out.
      return order.lines
        .filter(({ orderAmount }) => orderAmount > 0)
        .map((line) => ({
          id: line.needId ?? line.id,
          name: line.name,
          purchaseOrderId: order.comesVia ? '' : id,
          orderedAt: order.sentAt ?? '',
          supplierName: supplierName ?? '',
          ...(expectedDelivery && { expectedAt: expectedDelivery }),
          lateDays,
          buyAmount: line.orderAmount,
          buyUnit: choiceOf(line.unit, packageUnits),
        }))
    })
}

export function shoppingRadar(venue: Venue): ShoppingEntry[] {
  return shoppingList(venue).radar
}

function shoppingList(venue: Venue): ShoppingList {
  const { manual, marks } = bookOf(venue)
  const needs = needsOf(venue)
  // A Map allows deleting while its keys are walked. Marks of ended needs go only here, so a mark
  // can outlive its need until the list is next worked out.
  for (const id of marks.keys()) {
    if (needs.every((need) => need.id !== id)) marks.delete(id)
  }
  const ordered = orderedGoods(venue).map((entry) => {
    const { eventId } = needs.find(({ id }) => id === entry.id)?.meal ?? {}
    return eventId ? { ...entry, eventId } : entry
  })
  const isOrdered = (id: string) => ordered.some((entry) => entry.id === id)
  const entries = needs
    .filter(({ id }) => !marks.get(id)?.cleared && !isOrdered(id))
    .map((need) => entryOf(venue, need, marks.get(need.id)))
  // Demotion beats urgency: a critical need that was moved by hand to the next order leaves the
  // list of now.
  const isForNow = ({ promoted, demoted, worst }: ShoppingEntry) =>
    !demoted && (promoted || worst === 'critical')
  const isPutOff = ({ demoted }: ShoppingEntry) => demoted === true
  const buy = [...manual.filter((entry) => !isPutOff(entry)), ...entries.filter(isForNow)]
  const radar = [
    ...entries.filter((entry) => !isForNow(entry)),
    ...manual
      .filter((entry) => isPutOff(entry) && !isOrdered(entry.id))
      .map((entry) => putOffEntry(venue, entry)),
  ]
  const toDo = (list: readonly ShoppingEntry[]) =>
    list.filter(({ status }) => status === 'todo').length
  return { buy, radar, ordered, counts: { buyTodo: toDo(buy), radarTodo: toDo(radar) } }
}

/** Ends what is bought for an event: the rest goes, but what somebody bought stays on the list. */
export function endEventPurchases(venue: Venue, eventId: string) {
  // This has to run while needsOf still yields the event's needs, since their rows are derived
  // from them.
  const { buy, radar } = shoppingList(venue)
  const goods = [...buy, ...radar].filter((entry) => entry.eventId === eventId)
  const bought = goods.filter(({ status }) => status === 'bought')
  // Once copied among the entries written by hand, the bought goods no longer depend on a need.
  // Nothing is deleted here: derived rows vanish together with their needs.
  bookOf(venue).manual.push(...bought)
  return { removedRows: goods.length - bought.length, boughtRows: bought.length }
}

interface EntryChange {
  status?: unknown
  buyAmount?: unknown
  promoted?: unknown
  demoted?: unknown
}

/**
 * Only fields that were sent get into the mark, so spreading it over an older one leaves the rest
 * alone. If promoted and demoted are both true, demoted wins.
 */
function readMark({ status, buyAmount, promoted, demoted }: EntryChange): Mark {
  return {
    ...(status !== undefined && { status: choiceOf(status, ['todo', 'bought']) }),
    ...(buyAmount !== undefined && { buyAmount: numberOf(buyAmount, 0) }),
    ...(promoted === true && { moved: 'promoted' }),
    ...(demoted === true && { moved: 'demoted' }),
  }
}

export const shoppingEndpoints: Endpoint[] = [
  stockKeepers('GET', '/shopping', ({ venue }) => shoppingList(venue)),

  stockKeepers<Partial<ShoppingEntry>>('POST', '/shopping/items', ({ body, venue, publish }) => {
    const { name, buyAmount, buyUnit } = body
    const entry: ShoppingEntry = {
      id: newId(),
      name: textOf(name),
      status: 'todo',
      source: 'manual',
      ...(buyAmount && { buyAmount: numberOf(buyAmount, 0) }),
      ...(buyUnit && { buyUnit: choiceOf(buyUnit, packageUnits) }),
    }
    bookOf(venue).manual.push(entry)
    publish('shopping.changed')
    return entry
  }),

  stockKeepers<EntryChange>('PATCH', '/shopping/items/:id', ({ venue, params, body, publish }) => {
    const { manual, marks } = bookOf(venue)
    const id = params.id ?? ''
    const { status, buyAmount, moved } = readMark(body)
    const change = { ...(status && { status }), ...(buyAmount !== undefined && { buyAmount }) }
    const own = manual.find((entry) => entry.id === id)
    const isNeeded = needsOf(venue).some((need) => need.id === id)
    if (own) {
      // Both old flags go before the new one is set; otherwise an entry promoted after a demotion
      // would hold both and stay put off.
      const kept = moved ? without(own, 'promoted', 'demoted') : own
      manual[manual.indexOf(own)] = { ...kept, ...change, ...(moved && { [moved]: true }) }
    } else if (isNeeded) marks.set(id, { ...marks.get(id), ...change, ...(moved && { moved }) })
    else throw new Refusal(404, 'NOT_FOUND')
    publish('shopping.changed')
  }),

  stockKeepers('DELETE', '/shopping/items/:id', ({ venue, params, publish }) => {
    const book = bookOf(venue)
    const left = book.manual.filter(({ id }) => id !== params.id)
    // An unchanged length means that no entry had this id. Needs end here too, as only entries
    // written by hand can be deleted.
    if (left.length === book.manual.length) throw new Refusal(404, 'NOT_FOUND')
    book.manual = left
    publish('shopping.changed')
  }),

  stockKeepers('POST', '/shopping/clear-done', ({ venue, publish }) => {
    const book = bookOf(venue)
    book.manual = book.manual.filter(({ status }) => status === 'todo')
    // A need would be derived again if it were merely dropped, so its mark hides it instead.
    for (const mark of book.marks.values()) mark.cleared ||= mark.status === 'bought'
    publish('shopping.changed')
  }),
]
