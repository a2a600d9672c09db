/*
 * Simulates what guests do from their phones: arriving, calling a waiter, asking for the bill,
 * ordering and writing about a dish. Apart from the arrival, which seats a new party, the calls
 * first find an existing session and then change it in place. Orders go two ways: a plain one
 * passes through addToOrder, while a held one is put on the session as lines that wait for a
 * waiter's decision.
 */
import type { TableStatus } from '../../../src/floor/records.ts'
import type { PaymentMethod } from '../../../src/waiter/records.ts'
import { floorOf, tableByLabel } from '../../floor/plan.ts'
import { Refusal } from '../../server/endpoint.ts'
import { sim, type Simulation, type SimulationCall } from '../../server/simulation.ts'
import { newId } from '../../server/world.ts'
import { linesChanged, record, sessionChanged } from '../changes.ts'
import { newLines } from '../newLines.ts'
import { addToOrder } from '../orders.ts'
import { placeOf } from '../tables/places.ts'
import type { TableSession } from '../records.ts'
import { seatParty } from '../tables/seating.ts'
import { serviceOf } from '../service.ts'
import { usualOptions } from '../seed/evening.ts'
import { tableStates } from '../tables/tableStates.ts'

interface AtTable {
  /** The table's label; without it, the first table that fits. */
  table?: string
}

interface GuestChat extends AtTable {
  /** Of an order that is picked up or brought. */
  number?: string
  itemId?: string
  text?: string
  lang?: string
  original?: string
}

/** The dish that a guest writes about: one ordered from the phone, or the first in the bag. */
function talkedAbout(call: SimulationCall<GuestChat>) {
  // A number takes precedence over the table: the order is then found by its pickup code and
  // partyAt isn't asked.
  const { itemId, number } = call.body
  const session = number
    ? serviceOf(call.venue).sessions.find(({ takeout }) => takeout?.pickupCode === number)
    : partyAt(call)
  // An itemId has to match exactly. Without one, any line of a numbered order will do, so its
  // first is taken, but at a table only a line with a diner counts, since orderedBy puts that mark
  // on what came from a phone.
  const line = session?.lines.find(({ id, diner }) => (itemId ? id === itemId : number || diner))
  if (!session || !line) throw new Refusal(404, 'Nobody there ordered by phone')
  return { session, line }
}

/** The party that the call is about. */
function partyAt({ venue, body }: SimulationCall<AtTable>): TableSession {
  // Seated sessions without a table are passed over. If the call names no table, the first party
  // found is meant.
  const session = serviceOf(venue).sessions.find(
    (one) =>
      one.status === 'seated' &&
      one.tableId &&
      (!body.table || placeOf(venue, one).tableLabel === body.table),
  )
  if (!session) throw new Refusal(404, 'Nobody sits there')
  return session
}

function firstTable({ venue }: SimulationCall<AtTable>, status: TableStatus) {
  // First means by room and then by table within the room; with no match the result is undefined
  // and the caller has to refuse.
  return floorOf(venue)
    .rooms.flatMap(({ id }) => tableStates(venue, id))
    .find((table) => table.status === status)
}

function beginWaiting(session: TableSession) {
  // Keeps the earliest moment: guests who call at 18:00 and ask for the bill at 18:05 have been
  // waiting since 18:00.
  session.waitsSince ??= new Date().toISOString()
}

interface GuestOrder extends AtTable {
  dish?: string
  qty?: number
  /** Who ordered, by name. */
  name?: string
}

function orderedBy({ name }: GuestOrder) {
  return { diner: { dinerNo: 1, name } }
}

export const guestSimulations: Simulation[] = [
  sim<AtTable & { name?: string }>('/guest/arrive', (call) => {
    const { venue, body, publish } = call
    // Only the search without a label insists on a free table; a named one goes to seatParty in
    // whatever state it is.
    const table = body.table ? tableByLabel(venue, body.table) : firstTable(call, 'free')
    if (!table) throw new Refusal(404, 'No such table')
    const session = seatParty(call, { tableId: table.id, guestName: body.name })
    session.appGuests++
    publish('guest.arrived', placeOf(venue, session))
    return { sessionId: session.id }
  }),

  sim<AtTable>('/guest/call', (call) => {
    const session = partyAt(call)
    session.callsWaiter = true
    beginWaiting(session)
    record(call, session, 'waiter_called')
    sessionChanged(call, session)
    call.publish('guest.call', placeOf(call.venue, session))
    return { sessionId: session.id }
  }),

  sim<AtTable & { method?: PaymentMethod; tip?: number }>('/guest/bill', (call) => {
    const session = partyAt(call)
    session.asksForBill = true
    beginWaiting(session)
    // Both fields are overwritten on each request, so asking again without a tip clears the
    // earlier one.
    session.paymentMethod = call.body.method ?? 'card'
    session.tipAmount = call.body.tip
    record(call, session, 'bill_requested')
    sessionChanged(call, session)
    call.publish('guest.bill', placeOf(call.venue, session))
    return { sessionId: session.id }
  }),

  sim<AtTable & { note?: string }>('/guest/pay-failed', (call) => {
    const session = partyAt(call)
    session.payFailedNote = call.body.note ?? 'Karta odrzucona przez bank'
    // The counter is absent until the first failure, while the note above holds only the latest
    // reason.
    session.paymentsFailed = (session.paymentsFailed ?? 0) + 1
    beginWaiting(session)
    sessionChanged(call, session)
    return { sessionId: session.id }
  }),

  sim<AtTable>('/guest/paper-receipt', (call) => {
    const session = partyAt(call)
    session.wantsPaperReceipt = true
    sessionChanged(call, session)
    return { sessionId: session.id }
  }),

  sim<GuestOrder>('/guest/order', (call) => {
    const session = partyAt(call)
    const { dish: menuItemId = 'lemoniada-cytrynowa', qty = 1 } = call.body
    const optionIds = usualOptions(call.venue, menuItemId)
    const lines = addToOrder(call, session, [{ menuItemId, qty, optionIds }])
    // These are the same objects that addToOrder pushed onto the session, so marking them here
    // marks the order itself.
    for (const line of lines) Object.assign(line, orderedBy(call.body))
    return { sessionId: session.id, itemIds: lines.map(({ id }) => id) }
  }),

  // Ordered from the tram, or more than the stock covers: a waiter has to let it in.
  sim<GuestOrder & { reason?: 'stock' | 'location'; distance?: number }>('/guest/held', (call) => {
    const session = partyAt(call)
    const { dish: menuItemId = 'tatar-wolowy', qty = 1, reason = 'location' } = call.body
    const input = { menuItemId, qty, optionIds: usualOptions(call.venue, menuItemId) }
    // Built without addToOrder, so no station is woken for dishes that may yet be rejected; the
    // confirm-guest endpoint does that later.
    const lines = newLines(call.venue, session, [input])
    for (const line of lines) {
      // Replaces the 'new' or 'ready' that newLines chose. The waiter's endpoints look for
      // 'pending_confirm' to find what is held.
      Object.assign(line, orderedBy(call.body), { status: 'pending_confirm', holdReason: reason })
      // An order held for stock carries no distance, even if the call gave one.
      if (reason === 'location') line.guestDistanceM = call.body.distance
    }
    session.lines.push(...lines)
    linesChanged(call, session)
    return { sessionId: session.id, itemIds: lines.map(({ id }) => id) }
  }),

  sim<GuestChat>('/guest/chat', (call) => {
    const { text = 'Czy to danie jest ostre?', lang = 'pl', original } = call.body
    const { session, line } = talkedAbout(call)
    const message = { id: newId(), sender: 'guest' as const, text, lang, original }
    // Starts unread, so chatCount includes it until staff open the chat.
    line.chat.push({ ...message, readByStaff: false })
    call.publish('chat.changed', { sessionId: session.id, orderItemId: line.id })
    return { itemId: line.id }
  }),
]
