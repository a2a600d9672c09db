/*
 * Plays through an evening's service by calling the endpoints as waiter, cook, owner and guest,
 * and checks what the others then see. Each test starts with evening(), which signs in a waiter
 * and a cook in one shared world and hands out short helpers for opening tables, ordering and
 * reading the kitchen's queue. Tests that need another person open a further browser on the
 * waiter's world. Expectations lean on the seeded tables, dishes and reservations, so a change to
 * the seeds can break them.
 */
import { expect, test } from 'vitest'
import { nameOf } from '../seed/people.ts'
import type { Reservation, TableState } from '../../src/floor/records.ts'
import type { StationTicket } from '../../src/station/records.ts'
import type { MeReply } from '../../src/core/session/records.ts'
import type { SessionHistory } from '../../src/history/records.ts'
import type { DiscountsReport } from '../../src/stats/records.ts'
import type { WriteOff } from '../../src/stock/losses/records.ts'
import type { SessionOrder } from '../../src/waiter/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'
import { venueDay } from '../venue/clock.ts'

/**
 * The cook's browser is opened on the waiter's world; in a world of its own the cook would see
 * none of the waiter's orders.
 */
async function evening() {
  const waiter = openBrowser()
  const cook = openBrowser({ world: waiter.world })
  await waiter.signIn('waiter')
  await cook.signIn('kitchen')

  // Asks for the floor anew at each call, so the result shows the state after the latest change.
  // The floor is served by room, hence three requests joined into one list; an unknown label gives
  // undefined.
  const table = async (label: string) => {
    const rooms = ['sala', 'kominkowa', 'taras']
    const floors = rooms.map((id) => waiter.call<TableState[]>(`GET /sessions/floor?roomId=${id}`))
    const tables = (await Promise.all(floors)).flatMap(({ data }) => data)
    return tables.find((one) => one.label === label)
  }
  const open = async (label: string) => {
    const tableId = (await table(label))?.id
    return (await waiter.call<{ id: string }>('POST /sessions/open', { tableId })).data.id
  }
  const orderOf = async (id: string) =>
    (await waiter.call<SessionOrder>(`GET /sessions/${id}/order`)).data
  // Whatever is in more goes into the body beside the lines, such as confirmBulk. The headers are
  // there for the idempotency key.
  const send = (id: string, lines: object[], more: object = {}, headers?: HeadersInit) =>
    waiter.call<SessionOrder>(`POST /sessions/${id}/order`, { lines, ...more }, headers)
  // Keeps the tickets of one session, since the seeded parties have dishes in the kitchen as well.
  // Drinks for another kind of station would not show up here.
  const queue = async (id: string) => {
    const reply = await cook.call<{ orders: StationTicket[] }>(
      'GET /station/queue?kind=kitchen&v=2',
    )
    return reply.data.orders.filter(({ sessionId }) => sessionId === id)
  }
  return { waiter, cook, table, open, orderOf, send, queue }
}

/**
 * Two portions come to 56, so one costs 28; the totals and losses below rest on that price.
 */
const soup = { menuItemId: 'zurek-na-zakwasie', qty: 2 }
const salad = { menuItemId: 'carpaccio-z-buraka', qty: 1 }

test('two waiters who open one table serve one party', async () => {
  const { waiter, open, table } = await evening()
  // Both calls must give the same id: the second finds the party that the first has seated.
  expect(await open('1')).toBe(await open('1'))
  expect((await table('1'))?.status).toBe('seated')
  const { data } = await waiter.call<SessionHistory>('GET /sessions/history')
  // Every session without a cancelled reservation has one opening by this waiter in the history.
  // If the second call had logged another opening of table 1, there would be one event too many.
  expect(
    data.events.filter(({ type, actor }) => type === 'opened' && actor === nameOf('waiter')),
  ).toHaveLength(data.sessions.filter((session) => !session.cancelledReservation).length)
})

test('a dish without a preparation time is expected at no time, and so is never late', async () => {
  const { waiter, open, send, queue } = await evening()
  const owner = openBrowser({ world: waiter.world })
  await owner.signIn('owner')
  // Has to come before the order, so that the soup is sent without a preparation time. The salad
  // keeps its own and serves as the comparison.
  await owner.call(`PATCH /menu/items/${soup.menuItemId}`, { prepTimeMinutes: null })
  const id = await open('1')
  await send(id, [soup, salad])
  // The exact time depends on when the test runs, so it is enough to ask whether there is one.
  const expected = (await queue(id)).map(({ menuItemId, readyEtaAt }) => [menuItemId, !!readyEtaAt])
  expect(Object.fromEntries(expected)).toEqual({
    [soup.menuItemId]: false,
    [salad.menuItemId]: true,
  })
})

test('an order sent twice under one key is cooked once', async () => {
  const { open, send, orderOf, queue } = await evening()
  const id = await open('1')
  const key = { 'Idempotency-Key': 'order-1' }
  await send(id, [soup], {}, key)
  await send(id, [soup], {}, key)
  // 56 is the price of two soups; had the second sending counted, it would be 112.
  expect((await orderOf(id)).orderTotal).toBe(56)
  expect(await queue(id)).toHaveLength(1)
})

test('an order is taken whole or not at all', async () => {
  const { open, send, orderOf } = await evening()
  const id = await open('T2')
  const soldOut = { menuItemId: 'zupa-rybna', qty: 1 }
  // The soup alone could be cooked, but the sold-out dish beside it turns down the whole order.
  // The empty list of items further down proves that no soup slipped through.
  expect(await send(id, [soup, soldOut])).toMatchObject({
    error: 'ORDER_ITEM_GONE',
    data: { names: ['Zupa rybna'] },
  })
  // Seven portions at a table with two seats look like a slip of the finger, so the waiter is
  // asked first.
  const many = [{ ...soup, qty: 7 }]
  expect(await send(id, many)).toMatchObject({
    error: 'QTY_NEEDS_CONFIRM',
    data: { name: 'Żurek na zakwasie', qty: 7, seats: 2 },
  })
  expect((await orderOf(id)).items).toEqual([])
  // The same lines go through once confirmed: 7 times 28 is 196.
  await send(id, many, { confirmBulk: true })
  expect((await orderOf(id)).orderTotal).toBe(196)
})

test('what is on the stove is cancelled only when its cook agrees', async () => {
  const { waiter, cook, open, send, queue, orderOf } = await evening()
  const id = await open('1')
  await send(id, [soup, salad])
  const [ticket, other] = await queue(id)
  // Giving a time moves the soup to preparing, while the salad stays new. That difference decides
  // below who has to be asked.
  await cook.call(`PATCH /station/items/${ticket?.id}/eta`, { minutes: 12 })

  const cancel = async (itemId?: string) => {
    const body = { reason: 'Pomyłka', asWaste: false }
    return (await waiter.call(`PATCH /station/items/${itemId}/cancel`, body)).data
  }
  const decide = async (approve: boolean) =>
    (await cook.call(`PATCH /station/items/${ticket?.id}/cancel-decision`, { approve })).data
  const states = async () => (await orderOf(id)).items.map(({ status }) => status)

  // The salad is not begun, so it goes at once; the soup has to wait for the cook's answer.
  expect(await cancel(other?.id)).toEqual({ pending: false })
  expect(await cancel(ticket?.id)).toEqual({ pending: true })
  // The match also fixes the length of the list: the cancelled salad has left the queue, and the
  // soup stays in it with the open question.
  expect(await queue(id)).toMatchObject([
    { cancelState: 'pending', cancelRequestReason: 'Pomyłka' },
  ])
  // A refusal leaves the soup cooking and does not rule out asking again, which the next step
  // does.
  await decide(false)
  expect(await states()).toEqual(['preparing', 'cancelled'])
  await cancel(ticket?.id)
  expect(await decide(true)).toEqual({ waiting: 0 })
  expect(await states()).toEqual(['cancelled', 'cancelled'])
})

test('a dish given up on the stove is lost in the name of whoever took it back', async () => {
  const { waiter, cook, open, send, queue } = await evening()
  // This waiter bears the same first name as the signed-in one, so a report that told people apart
  // by name would mix them up.
  const namesake = openBrowser({ world: waiter.world })
  const person = { firstName: nameOf('waiter'), gender: 'female', email: 'new@demo.pl' }
  await namesake.call('POST /auth/register', { ...person, password: 'morenta1' })
  await namesake.call('POST /invite/new-waiter/accept')
  await namesake.signIn('new')
  const id = await open('1')
  await send(id, [soup])
  const [ticket] = await queue(id)
  // Without a time the dish would still be new and be cancelled without the cook, and there would
  // be no decision to test.
  await cook.call(`PATCH /station/items/${ticket?.id}/eta`, { minutes: 12 })
  const body = { reason: 'Pomyłka', asWaste: true }
  await namesake.call(`PATCH /station/items/${ticket?.id}/cancel`, body)

  const owner = openBrowser({ world: waiter.world })
  await owner.signIn('owner')
  const report = async () => (await owner.call<DiscountsReport>('GET /stats/discounts')).data
  // Read after the request but before the decision, so that a difference can come only from the
  // approval.
  const before = (await report()).cancellations
  await cook.call(`PATCH /station/items/${ticket?.id}/cancel-decision`, { approve: true })
  const [loss] = (await owner.call<WriteOff[]>('GET /writeoffs')).data
  // The quantity is that of the two soups. The name fits both waiters, so it takes the user id in
  // the report below to show whose loss it is.
  expect(loss).toMatchObject({ quantity: 2, createdByName: person.firstName, comment: 'Pomyłka' })
  const { data: me } = await namesake.call<MeReply>('GET /auth/me')
  const { cancellations } = await report()
  expect(cancellations.byWaiter).toContainEqual(
    expect.objectContaining({ userId: me.user.id, value: 56 }),
  )
  // The loss was written off, so the sum for cancelled dishes without a write-off must not grow.
  expect(cancellations.stockLeftNoWriteoff).toEqual(before.stockLeftNoWriteoff)
})

test('a whole table is cancelled when every station has agreed', async () => {
  const { waiter, cook, open, send, queue, orderOf, table } = await evening()
  const id = await open('1')
  await send(id, [soup, salad])
  // Both dishes are begun, so neither can be cancelled without the cook.
  for (const { id: itemId } of await queue(id)) {
    await cook.call(`PATCH /station/items/${itemId}/eta`, { minutes: 5 })
  }
  expect(await waiter.call(`PATCH /sessions/${id}/cancel`)).toMatchObject({
    error: 'CANCEL_REASON_REQUIRED',
  })
  await waiter.call(`PATCH /sessions/${id}/cancel`, { reason: 'Wyszli' })
  const waiting = []
  for (const { id: itemId } of await queue(id)) {
    const decision = { approve: true }
    waiting.push((await cook.call(`PATCH /station/items/${itemId}/cancel-decision`, decision)).data)
  }
  // Each answer tells how many are still awaited. With the second one nobody is left, and the
  // table is cancelled and free.
  expect(waiting).toEqual([{ waiting: 1 }, { waiting: 0 }])
  expect(await orderOf(id)).toMatchObject({ status: 'cancelled', orderTotal: 0 })
  expect((await table('1'))?.status).toBe('free')
})

test('whoever cooks on has answered the question whether the table is cancelled', async () => {
  const { waiter, cook, open, send, queue, orderOf } = await evening()
  const id = await open('1')
  await send(id, [soup, salad])
  const [first, second] = await queue(id)
  for (const ticket of [first, second]) {
    await cook.call(`PATCH /station/items/${ticket?.id}/eta`, { minutes: 5 })
  }
  await waiter.call(`PATCH /sessions/${id}/cancel`, { reason: 'Wyszli' })
  const decision = { approve: true }
  // One yes is not enough while the other dish is undecided, so the first one keeps cooking for
  // now.
  await cook.call(`PATCH /station/items/${first?.id}/cancel-decision`, decision)
  // Finishing the dish counts as a no, because finish() refuses the open cancelling. That settles
  // it for the first dish too, although its cook had agreed.
  await cook.call(`PATCH /station/items/${second?.id}/ready`)
  const states = (await orderOf(id)).items.map(({ status, cancelState }) => [status, cancelState])
  expect(states).toEqual([
    ['preparing', undefined],
    ['ready', undefined],
  ])
})

test('what a guest ordered from far away is cooked once a waiter lets it in', async () => {
  const { waiter, open, queue, table } = await evening()
  const id = await open('1')
  // Two guest orders are held for different reasons, so that one can be turned away and the other
  // let in. Neither may reach the kitchen before that.
  await waiter.simulate('/guest/held', { table: '1', dish: 'tatar-wolowy', distance: 1234 })
  await waiter.simulate('/guest/held', { table: '1', dish: 'zurek-na-zakwasie', reason: 'stock' })
  expect(await table('1')).toMatchObject({ heldItems: 2 })
  expect(await queue(id)).toEqual([])

  const { items } = (await waiter.call<SessionOrder>(`GET /sessions/${id}/order`)).data
  expect(items[0]).toMatchObject({ holdReason: 'location', guestDistanceM: 1234 })
  await waiter.call(`POST /sessions/${id}/reject-guest`, { itemIds: [items[0]?.id] })
  // Sent without ids, it lets in whatever is still held, which after the rejection is just the
  // soup.
  await waiter.call(`POST /sessions/${id}/confirm-guest`)
  expect(await queue(id)).toMatchObject([{ name: 'Żurek na zakwasie' }])
})

test('stations and order dialogs both hear of every change of an order', async () => {
  const { waiter, cook, open, send, queue } = await evening()
  const id = await open('1')
  const heard: string[] = []
  const world = worldAt(waiter.world)
  // Puts a recorder in place of the world's publish, so from here on the events are noted down and
  // go no further.
  world.events.publish = (type) => void heard.push(type)
  // The list is emptied for each change, so an event left from an earlier step cannot make a later
  // one pass.
  const hearsBoth = async (change: Promise<unknown>) => {
    heard.length = 0
    await change
    return heard.includes('order.changed') && heard.includes('session.changed')
  }

  expect(await hearsBoth(send(id, [soup, salad]))).toBe(true)
  const [first, second] = await queue(id)
  const line = `/station/items/${first?.id}`
  expect(await hearsBoth(cook.call(`PATCH ${line}/eta`, { minutes: 5 }))).toBe(true)
  expect(await hearsBoth(cook.call(`PATCH ${line}/ready`))).toBe(true)
  // Must be checked before the next hearsBoth, which empties the list. The event comes because the
  // session is at a table; for the bar there would be none.
  expect(heard).toContain('food.ready')
  expect(await hearsBoth(waiter.call(`PATCH /sessions/items/${first?.id}/served`))).toBe(true)
  // The second dish was never begun, so this cancels it without a question to the cook.
  expect(await hearsBoth(waiter.call(`PATCH /station/items/${second?.id}/cancel`, {}))).toBe(true)
  // Tickets name the table.
  expect(await hearsBoth(waiter.call(`PATCH /sessions/${id}/move`, { tableId: 'taras-T2' }))).toBe(
    true,
  )
})

// Each row gives the status expected on the floor, the guest's action that causes it and what goes
// with that action.
test.each([
  ['call', '/guest/call', {}],
  ['payment', '/guest/bill', { method: 'card', tip: 7 }],
  ['pay_failed', '/guest/pay-failed', { note: 'Limit' }],
])('a table shows "%s" until a waiter comes', async (status, wish, details) => {
  const { waiter, open, table } = await evening()
  const id = await open('1')
  await waiter.simulate(wish, { table: '1', ...details })
  expect((await table('1'))?.status).toBe(status)
  await waiter.call(`PATCH /sessions/${id}/ack`)
  expect((await table('1'))?.status).toBe('seated')
})

test('a party moves only to a table that nobody has', async () => {
  const { waiter, open, table } = await evening()
  const id = await open('1')
  const move = async (label: string) =>
    waiter.call(`PATCH /sessions/${id}/move`, { tableId: (await table(label))?.id })
  // Table 4 is taken by a seeded party. The refusal must leave this party where it was, so that
  // the move to T2 can follow.
  expect(await move('4')).toMatchObject({ error: 'SCAN_TABLE_BUSY' })
  await move('T2')
  expect([(await table('1'))?.status, (await table('T2'))?.sessionId]).toEqual(['free', id])
})

test('guests at a reserved table are seated by whoever confirms them', async () => {
  const { waiter, table } = await evening()
  // The fallback to an empty object lets the test fail at the status check and not while taking
  // apart a missing table.
  const { status, sessionId } = (await table('24')) ?? {}
  expect(status).toBe('pending')
  await waiter.call(`POST /reservations/${sessionId}/confirm-presence`)
  expect(await table('24')).toMatchObject({ status: 'seated', guestName: 'Ewa Maj' })
})

// A row holds the ending for the title, the method and path that bring it about, the refusal that
// a later no-show must get, and the table's status afterwards.
test.each([
  ['sit at their table', 'POST', 'seat', 'TABLE_ALREADY_OPEN', 'seated'],
  ['have cancelled', 'PATCH', 'cancel', 'RESERVATION_NOT_EDITABLE', 'free'],
])('guests who %s are not charged for staying away', async (_, method, end, error, status) => {
  const { waiter, table } = await evening()
  // Takes the day as it was 25 minutes ago: at 00:10 that is still the day before, and today's
  // list would be the wrong one to search.
  const day = venueDay({ timeZone: 'Europe/Warsaw' }, new Date(Date.now() - 25 * 60_000))
  const { data } = await waiter.call<Reservation[]>(`GET /reservations/day?date=${day}`)
  const late = data.find(({ guestName }) => guestName === 'Tomasz Lis')
  await waiter.call(`${method} /reservations/${late?.id}/${end}`)
  expect(await waiter.call(`POST /reservations/${late?.id}/no-show`)).toMatchObject({ error })
  expect(await table('3')).toMatchObject({ status })
})
