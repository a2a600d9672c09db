/*
 * Checks how many portions of a dish can still be sold as orders, cancellations, losses and recipe
 * changes use up the goods. A waiter and an owner act in the same seeded world, and the events it
 * publishes are recorded. The counts are read through the endpoints, so each test covers the way
 * from an action to what the waiter sees.
 */
import { expect, test } from 'vitest'
import type { MenuBoard } from '../../src/menu/records.ts'
import type { WriteOff } from '../../src/stock/losses/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

const duck = 'kaczka-z-jablkami'
const steak = 'stek-z-antrykotu'
const duckDinner = {
  menuItemId: 'kolacja-dla-dwojga',
  optionIds: ['kolacja-dla-dwojga-pierwsze-danie-kaczka-z-jablkami'],
}

async function evening() {
  const waiter = openBrowser()
  await waiter.signIn('waiter')
  const owner = openBrowser({ world: waiter.world })
  await owner.signIn('owner')
  const { data } = await waiter.call<{ id: string }>('POST /sessions/open', { tableId: 'sala-1' })
  const heard: string[] = []
  // Recording starts after the table has been opened, so that event isn't among those heard. The
  // real publisher is replaced, and only the types are kept.
  worldAt(waiter.world).events.publish = (type) => void heard.push(type)

  const portions = async (id: string) => {
    const { data: board } = await waiter.call<MenuBoard>('GET /menu/board')
    return board.flatMap(({ items }) => items).find((item) => item.id === id)?.portions
  }
  const order = (...lines: object[]) =>
    waiter.call<{ items: { id: string; name: string }[]; names?: string[] }>(
      `POST /sessions/${data.id}/order`,
      { lines, confirmBulk: true },
    )
  return { waiter, owner, heard, portions, order }
}

test('the last portions are sold once, in a set menu too, and come back with a cancelled order', async () => {
  const { waiter, heard, portions, order } = await evening()
  // Four dinners need four ducks where three are left, so the whole order is refused and the next
  // one still finds all three.
  expect(await order({ ...duckDinner, qty: 4 })).toMatchObject({
    error: 'ORDER_ITEM_GONE',
    data: { dishes: [{ menuItemId: duck, name: 'Kaczka z jabłkami', left: 3 }] },
  })
  // Two dinners and a single dish take the three ducks together, which shows that a set menu draws
  // on the same goods.
  const { data } = await order({ ...duckDinner, qty: 2 }, { menuItemId: duck, qty: 1 })
  expect([await portions(duck), heard.includes('stock.changed')]).toEqual([0, true])
  expect((await order({ menuItemId: duck, qty: 1 })).error).toBe('ORDER_ITEM_GONE')

  const dinner = data.items.find(({ name }) => name === 'Kolacja dla dwojga')
  await waiter.call(`PATCH /station/items/${dinner?.id}/cancel`, { asWaste: false })
  // The cancelled line held two dinners, so two ducks return. The one ordered separately stays
  // taken.
  expect(await portions(duck)).toBe(2)
})

test('a dish that was made is gone, whether it is eaten or thrown away', async () => {
  const { waiter, owner, portions, order } = await evening()
  const { data } = await order({ menuItemId: duck, qty: 1 }, { menuItemId: steak, qty: 2 })
  const [eaten, spoilt] = data.items
  // Counted after ordering, when these portions are already set aside. Cooking turns that claim
  // into real use, so the free number must not fall a second time.
  const before = [await portions(duck), await portions(steak)]
  for (const item of data.items) await waiter.call(`PATCH /station/items/${item.id}/ready`)
  await waiter.call(`PATCH /sessions/items/${eaten?.id}/served`)
  const cancel = { reason: 'Spadł z tacy', asWaste: true }
  await waiter.call(`PATCH /station/items/${spoilt?.id}/cancel`, cancel)
  expect([await portions(duck), await portions(steak)]).toEqual(before)

  const { data: losses } = await owner.call<WriteOff[]>('GET /writeoffs?type=losses')
  // Two steaks at 98 each make the 196 of lost sales.
  expect(losses[0]).toMatchObject({ name: 'Stek z antrykotu', quantity: 2, saleValue: 196 })
})

// Each row is a request by the owner that leaves less meat or makes a steak need more of it. The
// helpers called in the table stand further down, which works only because function declarations
// are hoisted.
test.each<[string, string, object]>([
  ['a recipe that takes more', `PUT /menu/items/${steak}/recipe`, { lines: steakOf(600) }],
  ['a spoilt ingredient', 'POST /writeoffs', spoilt('product', 'towar-antrykot-sezonowany', 1.5)],
  ['dishes for the crew', 'POST /writeoffs', { ...spoilt('menu_item', steak, 5), type: 'staff' }],
  ['a corrected stock', 'PATCH /products/towar-antrykot-sezonowany', { quantity: 1.8 }],
])('%s leaves a waiter fewer steaks to sell, at once', async (_what, request, body) => {
  const { waiter, owner, heard } = await evening()
  expect((await owner.call(request, body)).error).toBe(null)
  expect(heard).toContain('stock.changed')
  const { data } = await waiter.call<{ menuItemId: string; portions: number }[]>(
    'GET /menu/availability?net=1',
  )
  // Two that are ordered already have theirs.
  expect(data.find(({ menuItemId }) => menuItemId === steak)?.portions).toBeLessThan(5)
})

test('a herb that the store doesn’t keep takes no dish off sale', async () => {
  const { owner, portions, order } = await evening()
  const before = await portions(steak)
  const herb = { name: 'Hyzop', unit: 'g' }
  const { data } = await owner.call<{ id: string }>('POST /ingredients', herb)
  // The usual 300 g of meat stay in the recipe, so the herb is the only difference. It has no
  // stock, and goods that aren't kept are skipped when portions are counted.
  const lines = [...steakOf(300), { ingredientId: data.id, quantity: 2 }]
  await owner.call(`PUT /menu/items/${steak}/recipe`, { lines })
  expect(await portions(steak)).toBe(before)
  expect((await order({ menuItemId: steak, qty: 1 })).error).toBe(null)
  // The meat still counts, so the portion just sold is missing from the number.
  expect(await portions(steak)).toBe((before ?? 0) - 1)
})

function steakOf(grams: number) {
  return [{ ingredientId: 'antrykot-sezonowany', quantity: grams }]
}

function spoilt(targetKind: string, targetId: string, quantity: number) {
  return { type: 'waste', targetKind, targetId, quantity, comment: 'Zepsute' }
}

test('an order taken while a dish runs out raises the question what to buy', async () => {
  const { owner, heard, order } = await evening()
  const names = async () => {
    const { data } = await owner.call<{ decisions: { name: string; missing: object[] }[] }>(
      'GET /restock/decisions',
    )
    return data.decisions.map(({ name }) => name)
  }
  await order({ menuItemId: steak, qty: 6 })
  expect(heard).toContain('restock.critical')
  expect(await names()).toEqual(['Zupa rybna', 'Kaczka z jabłkami', 'Stek z antrykotu'])
  // Empties the very array that the publisher writes to, so what follows is about the second order
  // alone.
  heard.length = 0
  await order({ menuItemId: steak, qty: 1 })
  // The question has been raised already, and one more order of the same dish must not raise it
  // again.
  expect(heard).not.toContain('restock.critical')
})
