/*
 * Drives the floor's routes the way a browser would, with an owner and a waiter signed in to the
 * same venue, and checks which edits of the plan are refused. The tests lean on the seeded floor
 * and its ids, such as sala-4 and taras-T1, so changing the seed can break them.
 */
import { expect, test } from 'vitest'
import type { FloorElement, FloorRoom, FloorTable } from '../../src/floor/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function people() {
  const owner = openBrowser()
  // The waiter joins the owner's world; with one of its own, the two would not act on the same
  // plan.
  const waiter = openBrowser({ world: owner.world })
  await owner.signIn('owner')
  await waiter.signIn('waiter')
  return { owner, waiter }
}

test('guests are never without the place at which their order stands', async () => {
  const { owner, waiter } = await people()
  const busy = { error: 'TABLE_ALREADY_OPEN' }
  const { data: tables } = await owner.call<FloorTable[]>('GET /tables?roomId=sala')
  const taken = tables.find(({ label }) => label === '4')
  expect(await owner.call(`DELETE /tables/${taken?.id}`)).toMatchObject(busy)

  const { data: elements } = await owner.call<FloorElement[]>('GET /floor/elements?roomId=sala')
  const bar = `/floor/elements/${elements.find(({ type }) => type === 'bar_counter')?.id}`
  expect(await owner.call(`DELETE ${bar}`)).toMatchObject(busy)
  // Without bar seating no stool remains, so this counts as taking the guests' places away.
  expect(await owner.call(`PATCH ${bar}`, { barSeating: false })).toMatchObject(busy)
  // The guests' highest stool lies above 4 but not above 6, which is why the next call, with 6
  // stools, goes through.
  expect(await owner.call(`PATCH ${bar}`, { barCapacity: 4 })).toMatchObject(busy)
  expect(await owner.call(`PATCH ${bar}`, { barCapacity: 6 })).toMatchObject({ error: null })
  expect(await owner.call('PATCH /rooms/sala', { isActive: false })).toMatchObject(busy)
  expect(await owner.call('DELETE /rooms/sala')).toMatchObject(busy)
  expect(await waiter.call('PATCH /tables/sala-4', { posX: 5 })).toMatchObject({
    error: 'FORBIDDEN',
  })
})

test('a table’s name is its own in its room', async () => {
  const { owner } = await people()
  const taken = { error: 'TABLE_NAME_TAKEN' }
  // Names are compared trimmed and in lower case, so this one clashes with the terrace's T1.
  expect(await owner.call('POST /tables', { roomId: 'taras', label: ' t1 ' })).toMatchObject(taken)
  expect(await owner.call('PATCH /tables/taras-T1', { label: 't2' })).toMatchObject(taken)
  // The same name is free in another room, since only tables of one room are compared.
  expect(await owner.call('POST /tables', { roomId: 'sala', label: 'T1' })).toMatchObject({
    data: { label: 'T1', roomId: 'sala' },
  })
})

test('a venue keeps a room, a bar and a kitchen', async () => {
  const { owner } = await people()
  // A new room has no guests, so switching it off below isn't refused for the reason that protects
  // the seeded hall.
  const { data: hall } = await owner.call<FloorRoom>('POST /rooms', {
    name: 'Antresola',
    width: 400,
    height: 300,
  })
  expect(await owner.call(`PATCH /rooms/${hall.id}`, { isActive: false })).toMatchObject({
    data: { isActive: false },
  })
  expect(await owner.call('PATCH /rooms/bufet', { isActive: false })).toMatchObject({
    error: 'BUFFET_ROOM_MANAGED',
  })
  expect(await owner.call('DELETE /stations/bar')).toMatchObject({ error: 'LAST_ACTIVE_STATION' })
  expect(await owner.call('DELETE /stations/kitchen-hot')).toMatchObject({
    error: 'STATION_HAS_ITEMS',
  })
})
