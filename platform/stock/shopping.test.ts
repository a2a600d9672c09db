/*
 * Tests the shopping list through the server's endpoints, from a good that runs short to an order
 * that is received. Each test signs in as the manager by way of supply and asks for the list anew
 * after its changes, because an answer fetched earlier doesn't follow them. An entry stands either
 * in buy, the list of now, or in radar, the list of later. The expected numbers rest on the seeded
 * stock, so changing the seed can break them.
 */
import { expect, test } from 'vitest'
import type { PurchaseOrder } from '../../src/stock/orders/records.ts'
import type { ShoppingEntry, ShoppingList } from '../../src/stock/shopping/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function supply() {
  const person = openBrowser()
  await person.signIn('manager')
  const list = async () => (await person.call<ShoppingList>('GET /shopping')).data
  // A missing entry doesn't stop the test here: the call goes out with "undefined" as its id, and
  // a later expectation has to catch it.
  const change = (entry: ShoppingEntry | undefined, body: object) =>
    person.call(`PATCH /shopping/items/${entry?.id}`, body)
  return { person, list, change }
}

const named = (entries: readonly ShoppingEntry[], name: string) =>
  entries.find((entry) => entry.name === name)

// Matching against an array checks its length too, so a second line for the half ducks would fail.
// Four packs of six make the 24.
test('what runs short is bought in whole packs, and one need is one line', async () => {
  const { list } = await supply()
  const { buy, radar, counts } = await list()
  // Four half ducks are left of the six that there should be; they come in boxes of six.
  expect(radar.filter(({ name }) => name === 'Połówka kaczki')).toMatchObject([
    { buyAmount: 24, buyUnit: 'szt', minAmount: 2, packs: 4, packLabel: '6 szt' },
  ])
  // Nothing gets onto the list of now by itself here, so everything still to do is counted under
  // radar.
  expect(buy).toEqual([])
  expect(counts).toEqual({ buyTodo: 0, radarTodo: radar.length })
})

test('what somebody decides about a need holds until there is enough', async () => {
  const { person, list, change } = await supply()
  const duck = async () => {
    const { buy, radar } = await list()
    const isNow = named(buy, 'Połówka kaczki')
    return { now: isNow, later: named(radar, 'Połówka kaczki') }
  }
  // Fetched once and used for each change below: the entry keeps its id when it moves from radar
  // to buy.
  const { later } = await duck()
  await change(later, { promoted: true })
  await change(later, { buyAmount: 12 })
  expect((await duck()).now).toMatchObject({ id: later?.id, buyAmount: 12, promoted: true })
  await change(later, { status: 'bought' })
  await person.call('POST /shopping/clear-done')
  // Bought and cleared, the duck is on neither list, although its stock hasn't grown. An undefined
  // property counts as absent for toEqual, so {} means that both are missing.
  expect(await duck()).toEqual({})

  const card = `PATCH /products/${later?.productId}`
  await person.call(card, { quantity: 30 })
  // The answer isn't used. What matters is that the list is asked for while there are 30, before
  // the stock falls again.
  await list()
  await person.call(card, { quantity: 2 })
  // A new need starts afresh: 24 again, not the 12 that somebody chose for the last one.
  expect((await duck()).later).toMatchObject({ status: 'todo', buyAmount: 24 })
})

test('goods for a dish that is wanted tonight go on the list of now', async () => {
  const { person, list } = await supply()
  const { data } = await person.call<{ decisions: { id: string; name: string }[] }>(
    'GET /restock/decisions',
  )
  const duck = data.decisions.find(({ name }) => name === 'Kaczka z jabłkami')
  // The urgent choice is what moves the goods: in the first test the same half ducks were still on
  // radar.
  await person.call(`POST /restock/decisions/${duck?.id}`, { choice: 'urgent' })
  expect(named((await list()).buy, 'Połówka kaczki')).toMatchObject({ worst: 'critical' })
})

test('nobody is asked about goods for a dish that was taken off the menu', async () => {
  const { person } = await supply()
  const asked = async () => {
    const { data } = await person.call<{ decisions: { name: string }[] }>('GET /restock/decisions')
    return data.decisions.map(({ name }) => name)
  }
  // These two are the dishes that the restock decisions start with, so that there is something to
  // ask about from the outset.
  expect(await asked()).toEqual(['Zupa rybna', 'Kaczka z jabłkami'])
  // Asking only reads the kept decisions. The question about the soup must therefore be dropped
  // when the dish changes, not when somebody looks.
  await person.call('PATCH /menu/items/zupa-rybna/adjust', { isAvailable: false })
  expect(await asked()).toEqual(['Kaczka z jabłkami'])
})

test('what was written down by hand is ordered once it has a card, and comes off the list', async () => {
  const { person, list, change } = await supply()
  await person.call('POST /shopping/items', { name: 'Wykałaczki' })
  // An entry written by hand starts in buy, and is put off here so that the rest of the test can
  // follow it in radar.
  await change(named((await list()).buy, 'Wykałaczki'), { demoted: true })
  const later = async () => named((await list()).radar, 'Wykałaczki')
  expect(await later()).toMatchObject({ needsCard: true })

  // Only the name ties the new card to the entry. From then on the entry has the card's unit and
  // an amount to order.
  await person.call('POST /products', { name: 'Wykałaczki', unit: 'opak' })
  expect(await later()).toMatchObject({ buyAmount: 1, buyUnit: 'opak' })
  // Needs a check of its own, as toMatchObject says nothing about properties it isn't given.
  expect(await later()).not.toHaveProperty('needsCard')
  await person.call('POST /orders/generate', { replaceDrafts: false })
  const { data: orders } = await person.call<PurchaseOrder[]>('GET /orders')
  const order = orders.find(({ items }) => items.some(({ name }) => name === 'Wykałaczki'))
  await person.call(`POST /orders/${order?.id}/send`)
  // Sending the order is enough to take the entry off, before anything has arrived.
  expect(await later()).toBeUndefined()
  await person.call(`POST /orders/${order?.id}/receive`, { received: {} })
  // Receiving the order must not bring the entry back.
  expect(await later()).toBeUndefined()
})
