/*
 * Plays buffet days and events through signed-in sessions and watches what they do to stock,
 * shopping, the fridge and the closing of the day. manager() opens a session and returns readers
 * for the board, one planned dish and one stock level. These ask the server again on each call, so
 * a value kept in a variable stays the state before the next step. Several tests note such a
 * starting value, run steps like prepared, delivered, close and undo, and compare afterwards.
 */
import { expect, test } from 'vitest'
import type { BuffetDay } from '../../src/buffet/day/records.ts'
import type { BuffetEvent, BuffetService } from '../../src/buffet/menu/records.ts'
import type { IngredientBulkBoard } from '../../src/recipes/bulk/records.ts'
import type { ShoppingList } from '../../src/stock/shopping/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function manager() {
  const person = openBrowser()
  await person.signIn('manager')
  const board = async () => (await person.call<BuffetDay>('GET /buffet')).data
  const item = async (name: string) =>
    (await board()).services.flatMap(({ items }) => items).find((one) => one.name === name)
  // An unknown name reads as 0, so a misspelt one looks like an empty store.
  const stock = async (name: string) =>
    (await person.call<{ name: string; stockQuantity: number }[]>('GET /ingredients')).data.find(
      (one) => one.name === name,
    )?.stockQuantity ?? 0
  return { person, board, item, stock }
}

test('a dish takes its ingredients, and what comes back is not cooked again', async () => {
  const { person, board, item, stock } = await manager()
  const ribs = await item('Żeberka')
  expect(ribs).toMatchObject({ status: 'todo', plannedQty: 5200 })
  const before = await stock('Żeberka wieprzowe')
  await person.call(`POST /buffet/items/${ribs?.id}/prepared`, { qty: 4000 })
  // Making 4000 takes 4400 of the raw ribs, 1.1 for each unit made; the planned 5200 doesn't count
  // once an amount is given.
  expect(await stock('Żeberka wieprzowe')).toBe(before - 4400)

  const [service] = (await board()).services
  const close = (returnedQty: number) =>
    person.call(`POST /buffet/plan/${service?.id}/close`, {
      lines: [{ itemId: ribs?.id, returnedQty, staffQty: 0, wasteQty: 0 }],
    })
  // What comes back is measured against the 4000 made, so 4001 is one too many although 5200 were
  // planned.
  expect((await close(4001)).error).toBe('BUFFET_LEFTOVER_EXCEEDS_PRODUCTION')
  expect((await close(1000)).error).toBeNull()
  expect((await board()).fridge).toContainEqual(
    expect.objectContaining({ name: 'Żeberka', qty: 1000, expired: false }),
  )
  // Undo works on a closed dish too: the full 4400 returns to stock, even though 1000 had gone to
  // the fridge.
  await person.call(`POST /buffet/items/${ribs?.id}/undo`)
  expect(await stock('Żeberka wieprzowe')).toBe(before)

  // More than there is: only what was there comes back.
  await person.call(`POST /buffet/items/${ribs?.id}/prepared`, { qty: 4_000_000 })
  await person.call(`POST /buffet/items/${ribs?.id}/undo`)
  expect(await stock('Żeberka wieprzowe')).toBe(before)
})

test('an event begins with its template’s dishes and keeps its own', async () => {
  const { person } = await manager()
  const services = async () => (await person.call<BuffetService[]>('GET /buffet/services')).data
  const template = (await services()).find(({ kind }) => kind === 'event')
  const { data: event } = await person.call<BuffetEvent>('POST /buffet/events', {
    name: 'Rocznica',
    date: '2030-06-01',
    time: '18:00',
    guests: 40,
    templateId: template?.id,
  })
  expect(event.itemCount).toBe(template?.itemCount)
  // The template loses its dishes after the event was made, so the event keeps its count only if
  // it holds copies.
  await person.call(`DELETE /buffet/services/${template?.id}/items`)
  const own = await person.call<object[]>(`GET /buffet/items?serviceId=${event.id}`)
  expect(own.data).toHaveLength(event.itemCount)
  // One of the five dishes has no recipe, and that is enough to refuse the purchases; the reply
  // still says how many are missing.
  expect(await person.call(`POST /buffet/events/${event.id}/shopping`, {})).toMatchObject({
    error: 'EVENT_RECIPES_MISSING',
    data: { missing: 1, total: 5 },
  })
})

test('what a party takes is bought by its day, as soon as its purchases are counted', async () => {
  const { person } = await manager()
  const { data: events } = await person.call<BuffetEvent[]>('GET /buffet/events')
  const [party] = events
  const goods = async () => {
    const { data } = await person.call<ShoppingList>('GET /shopping')
    return data.radar.filter(({ eventId }) => eventId === party?.id)
  }
  await person.call(`PATCH /buffet/events/${party?.id}`, { guests: 400 })
  const dishes = await person.call<{ id: string; recipeLines: number }[]>(
    `GET /buffet/items?serviceId=${party?.id}`,
  )
  // Dishes without recipe lines would have the counting refused, as the test above shows, so they
  // go first.
  for (const dish of dishes.data.filter(({ recipeLines }) => !recipeLines)) {
    await person.call(`DELETE /buffet/items/${dish.id}`)
  }
  // Having recipes and guests puts nothing on the list by itself; the call below is what does it.
  expect(await goods()).toEqual([])
  await person.call(`POST /buffet/events/${party?.id}/shopping`, { leadDays: 3 })
  expect(await goods()).toContainEqual(
    expect.objectContaining({ name: 'Schab z kością', source: 'buffet', eventName: 'Wesele' }),
  )

  // What somebody has bought for it stays on the list without the party.
  const bought = (await goods()).find(({ name }) => name === 'Schab z kością')
  await person.call(`PATCH /shopping/items/${bought?.id}`, { status: 'bought' })
  const ended = await person.call(`DELETE /buffet/events/${party?.id}`)
  expect(ended.data).toMatchObject({ boughtRows: 1 })
  const { data: list } = await person.call<ShoppingList>('GET /shopping')
  // Looks in both lists, and matching an array also checks its length, so exactly one row of the
  // party may be left: the bought one.
  expect([...list.buy, ...list.radar].filter(({ eventId }) => eventId === party?.id)).toMatchObject(
    [{ name: 'Schab z kością', status: 'bought' }],
  )
})

test('what only the buffet uses is an ingredient like any other', async () => {
  const { person } = await manager()
  const { data: day } = await person.call<BuffetDay>('GET /buffet')
  const dish = day.services[0]?.items[0]?.id
  const create = async (name: string) =>
    (await person.call<{ id: string }>('POST /ingredients', { name, unit: 'g' })).data.id
  const [juniper, berries] = [await create('Jałowiec'), await create('Jagody jałowca')]
  await person.call(`PUT /buffet/items/${dish}/recipe`, {
    lines: [{ ingredientId: juniper, quantity: 2 }],
  })
  expect((await person.call(`DELETE /ingredients/${juniper}`)).error).toBe('INGREDIENT_IN_USE')
  const { data: board } = await person.call<IngredientBulkBoard>('GET /ingredients/bulk')
  expect(board.stock.find(({ id }) => id === juniper)?.usedIn).toMatchObject({ buffet: 1 })
  // Merging moves the recipe line to the target ingredient and keeps its quantity of 2.
  await person.call('POST /ingredients/bulk/stock', {
    items: [{ ingredientId: juniper, action: 'merge', targetId: berries }],
  })
  const recipe = await person.call(`GET /buffet/items/${dish}/recipe`)
  expect(recipe.data).toMatchObject({ lines: [{ ingredientId: berries, quantity: 2 }] })
})

test('what is laid out leaves the store, and what is taken back leaves nothing behind', async () => {
  const { person, board, item, stock } = await manager()
  const ribs = await item('Żeberka')
  const before = await stock('Żeberka wieprzowe')
  // Taken before anything is made, because the undo below has to restore exactly this fridge.
  const { fridge } = await board()
  const [service] = (await board()).services
  expect((await person.call(`POST /buffet/items/${ribs?.id}/delivered`)).error).toBe(
    'BUFFET_NOT_PREPARED',
  )
  await person.call(`POST /buffet/items/${ribs?.id}/prepared`)
  const lines = [{ itemId: ribs?.id, returnedQty: 1000, staffQty: 0, wasteQty: 200 }]
  await person.call(`POST /buffet/plan/${service?.id}/close`, { lines })
  // The plan of a day outlives the menu it was made from.
  await person.call(`DELETE /buffet/items/${ribs?.id}`)
  expect(await item('Żeberka')).toMatchObject({ closed: true, returnedQty: 1000 })
  // Reverses cooking and closing together, with 1000 returned and 200 wasted, although the dish
  // has been deleted from the menu.
  await person.call(`POST /buffet/items/${ribs?.id}/undo`)
  expect((await board()).fridge).toEqual(fridge)
  expect(await stock('Żeberka wieprzowe')).toBe(before)

  const bread = await item('Pieczywo mieszane')
  // Bread goes straight to delivered and counts as done by that, unlike the ribs, which have to be
  // prepared first.
  await person.call(`POST /buffet/items/${bread?.id}/delivered`)
  expect(await item('Pieczywo mieszane')).toMatchObject({ status: 'done', delivered: true })
})

test('a party’s plan is that of its own day, whenever it is sent', async () => {
  const { person } = await manager()
  const { data } = await person.call<BuffetEvent[]>('GET /buffet/events')
  const [party] = data
  // No day is passed, so the release has to find the party's own date; the plan is then read back
  // under that date.
  await person.call(`POST /buffet/plan/${party?.id}/release`)
  const { data: day } = await person.call<BuffetDay>(`GET /buffet?day=${party?.date}`)
  const service = day.services.find(({ id }) => id === party?.id)
  expect(service?.items).toHaveLength(5)
  expect(service?.plan).toMatchObject({ drafts: 0, releasedBy: 'Marek' })
})

test('a day isn’t closed unasked over a buffet whose leftovers nobody has written down', async () => {
  const { person, board, item } = await manager()
  await person.simulate('/last-guests-leave')
  const closeDay = () => person.call('POST /venue/presence/close', {})
  await person.call(`POST /buffet/items/${(await item('Żeberka'))?.id}/prepared`)
  // One dish was made and not closed, hence one open row; dishes that are still to do, such as the
  // bread, don't add to it.
  expect(await closeDay()).toMatchObject({
    error: 'DAY_HAS_OPEN_SERVICES',
    data: { services: [{ name: 'Kolacja bufetowa', openRows: 1 }] },
  })
  const [dinner] = (await board()).services
  // One answer for the whole service replaces the lines per dish and is enough to let the day
  // close.
  await person.call(`POST /buffet/plan/${dinner?.id}/close`, { allRemainingSold: true })
  expect((await closeDay()).error).toBe(null)
})

test('who carries and asks for more changes no plan, and writes off nothing', async () => {
  const { person, board, item } = await manager()
  const [service] = (await board()).services
  const bread = await item('Pieczywo mieszane')
  const answers = async (email: string) => {
    // Signing in switches the shared session, so the ids are read beforehand as manager, and the
    // roles have to be tried one after another.
    await person.signIn(email)
    const calls = [
      `POST /buffet/items/${bread?.id}/delivered`,
      `POST /buffet/plan/${service?.id}/recompute`,
      `POST /buffet/plan/${service?.id}/close`,
      `DELETE /buffet/plan/${service?.id}`,
    ]
    const errors = []
    for (const call of calls) errors.push((await person.call(call, {})).error)
    return errors
  }
  // null means that the call went through. The waiter may deliver, the bar may also recompute, and
  // the kitchen may also close; deleting a plan is refused to these three.
  expect(await answers('waiter')).toEqual([null, 'FORBIDDEN', 'FORBIDDEN', 'FORBIDDEN'])
  expect(await answers('bar')).toEqual([null, null, 'FORBIDDEN', 'FORBIDDEN'])
  expect(await answers('kitchen')).toEqual([null, null, null, 'FORBIDDEN'])
})
