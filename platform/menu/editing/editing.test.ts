/*
 * Edits the menu through the routes as signed-in staff would, and checks the effects where others
 * meet them: on the board, in open orders, in stale forms, in sets and in the rights of each role.
 * Most tests start from office, which signs in the owner and reads the board afresh whenever it is
 * asked. Expected ids, prices and counts come from the demo data, so a change there can break
 * them.
 */
import { expect, test } from 'vitest'
import type {
  MenuCategory,
  MenuItem,
  MenuSet,
  OptionGroup,
} from '../../../src/menu/editor/records.ts'
import type { MenuBoard } from '../../../src/menu/records.ts'
import type { TableState } from '../../../src/floor/records.ts'
import type { SessionOrder } from '../../../src/waiter/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { without } from '../../server/without.ts'

async function office() {
  const owner = openBrowser()
  await owner.signIn('owner')
  const board = async () => (await owner.call<MenuBoard>('GET /menu/board')).data
  // A function rather than a value, so that a test can compare a dish before and after a change. A
  // dish that has left the board gives undefined.
  const dish = async (id: string) =>
    (await board()).flatMap(({ items }) => items).find((item) => item.id === id)
  return { owner, board, dish }
}

test('a new pizza is sold, packed and asked about like the others', async () => {
  const { owner, dish } = await office()
  const { data: item } = await owner.call<MenuItem>('POST /menu/items', {
    categoryId: 'pizza',
    name: 'Góralska',
    price: 42,
    prepStationId: 'kitchen-hot',
    shortName: '',
  })
  // The empty short name that was sent has to come back as null.
  expect(item).toMatchObject({ editVersion: 1, shortName: null, hasPhoto: false })
  const { portions, optionGroups } = (await dish(item.id)) ?? {}
  expect(portions).toBe(null)
  // No questions were sent with the dish, and still it is asked all three.
  expect(optionGroups?.map(({ name }) => name)).toEqual(['Ciasto', 'Na wierzch', 'Sosy'])
})

test('whoever saves what somebody else has changed meanwhile is shown both', async () => {
  const { owner, dish } = await office()
  const path = 'PATCH /menu/items/bigos-staropolski'
  await owner.call(path, { name: 'Bigos myśliwski', editVersion: 1 })
  // The first save raised the version to 2, so a second one that still carries 1 is refused and
  // gets the present dish along with its editor.
  expect(await owner.call(path, { name: 'Bigos', editVersion: 1 })).toMatchObject({
    error: 'STALE_EDIT',
    data: { version: 2, current: { name: 'Bigos myśliwski' }, editedBy: 'Olga' },
  })
  // A single field carries no version.
  await owner.call(path, { price: 40 })
  // The price went through without a version, and the name from the first save is still there.
  expect(await dish('bigos-staropolski')).toMatchObject({ name: 'Bigos myśliwski', price: 40 })
})

test('a dish deleted under an open order can still be cooked and paid, but not ordered', async () => {
  const { owner, dish } = await office()
  const { data: party } = await owner.call<{ id: string }>('POST /sessions/open', {
    tableId: 'sala-1',
  })
  const lines = [{ menuItemId: 'rosol-z-kury', qty: 1 }]
  // Called twice with the same lines: once while the soup is on the menu, once after its category
  // has gone.
  const order = () =>
    owner.call<{ items: { id: string }[] }>(`POST /sessions/${party.id}/order`, { lines })
  const [line] = (await order()).data.items
  await owner.call('DELETE /menu/categories/zupy')
  expect(await dish('rosol-z-kury')).toBe(undefined)
  expect((await order()).error).toBe('ORDER_ITEM_GONE')
  // From here on the order is followed by the id of its line, which doesn't need the dish to be on
  // the menu.
  await owner.call(`PATCH /station/items/${line?.id}/ready`)
  await owner.call(`PATCH /sessions/items/${line?.id}/served`)
  const pay = { method: 'cash' }
  expect((await owner.call(`PATCH /sessions/${party.id}/close`, pay)).error).toBe(null)
})

test('guests pay what the menu said when they ordered', async () => {
  const { owner } = await office()
  await owner.call('PATCH /menu/items/sernik-krakowski/adjust', { price: 99 })
  const { data: tables } = await owner.call<TableState[]>('GET /sessions/floor?roomId=taras')
  const party = tables.find(({ label }) => label === 'T1')?.sessionId
  const { data: order } = await owner.call<SessionOrder>(`GET /sessions/${party}/order`)
  const cake = order.items.find(({ name }) => name === 'Sernik krakowski')
  // The order was there before the price became 99, so its line keeps 25.
  expect(cake?.unitPrice).toBe(25)
})

test('questions that are saved again keep the ids that open orders hold', async () => {
  const { owner, dish } = await office()
  const path = '/menu/items/stek-z-antrykotu/options'
  const { data: groups } = await owner.call<OptionGroup[]>(`GET ${path}`)
  // Questions inherited from a category are left out, and the ids of the others are removed, so
  // the old ids have to be found again without help from the request.
  const sent = groups
    .filter(({ fromCategoryId }) => !fromCategoryId)
    .map((group) => ({
      ...without(group, 'id'),
      options: group.options.map((option) => {
        return { ...without(option, 'id'), isActive: option.name !== 'Krwisty' }
      }),
    }))
  const before = (await dish('stek-z-antrykotu'))?.optionGroups?.[0]
  await owner.call(`PUT ${path}`, { groups: sent })
  const after = (await dish('stek-z-antrykotu'))?.optionGroups?.[0]
  // Only the first option, switched off above, may be missing. Equality covers the ids too, so a
  // group or option with a new id would fail here.
  expect(after).toEqual({ ...before, options: before?.options.slice(1) })
})

test('a set keeps a choice that has left the menu, though nobody can choose it', async () => {
  const { owner, dish } = await office()
  await owner.call('DELETE /menu/items/krem-z-pomidorow')
  const { data: set } = await owner.call<MenuSet>('GET /menu/sets/lunch-dnia')
  // The set still holds three choices while the board offers two. Saving the set as it was read is
  // refused, because one of its choices is no longer on the menu.
  expect(set.slots[0]?.choices).toHaveLength(3)
  expect((await dish('lunch-dnia'))?.optionGroups?.[0]?.options).toHaveLength(2)
  expect((await owner.call('PUT /menu/sets/lunch-dnia', set)).error).toBe('SET_CHOICE_NOT_FOUND')
  // A set can't be a choice within another set.
  const nested = { ...set, slots: [{ name: 'X', choices: [{ menuItemId: 'lunch-dnia' }] }] }
  expect((await owner.call('POST /menu/sets', nested)).error).toBe('SET_NESTED_FORBIDDEN')
})

test('a new order of the menu moves what it names, and the rest stays behind it', async () => {
  const { owner } = await office()
  // Only one category and two dishes are named; the fries come from another category, while the
  // panna cotta is already among the desserts.
  await owner.call('POST /menu/reorder', {
    categories: [{ id: 'desery', sortOrder: 0 }],
    items: [
      { id: 'frytki', categoryId: 'desery', sortOrder: 0 },
      { id: 'panna-cotta', categoryId: 'desery', sortOrder: 1 },
    ],
  })
  const { data: menu } = await owner.call<MenuCategory[]>('GET /menu')
  expect(menu.slice(0, 2).map(({ id }) => id)).toEqual(['desery', 'przystawki'])
  expect(menu[0]?.items.slice(0, 3).map(({ id }) => id)).toEqual([
    'frytki',
    'panna-cotta',
    'sernik-krakowski',
  ])
  // Moving must neither lose a dish nor list it twice.
  expect(menu.flatMap(({ items }) => items)).toHaveLength(128)

  // Whoever has the dish's form open would put it back into its old category.
  const change = { name: 'Frytki belgijskie', categoryId: 'dodatki', editVersion: 1 }
  // The form still names the old category with version 1. The move has raised the version, so the
  // save is refused instead of undoing the move.
  const stale = await owner.call('PATCH /menu/items/frytki', change)
  expect(stale).toMatchObject({ error: 'STALE_EDIT', data: { current: { categoryId: 'desery' } } })
  // The panna cotta changed its place but not its category, and that alone doesn't raise the
  // version.
  expect(menu[0]?.items[1]?.editVersion).toBe(1)
})

// The last value is the expected error, and null stands for a request that is let through.
test.each([
  ['manager', 'PATCH /menu/items/frytki', 'FORBIDDEN'],
  ['manager', 'PATCH /menu/items/frytki/adjust', null],
  ['waiter', 'PATCH /menu/items/frytki/adjust', 'FORBIDDEN'],
  ['kitchen', 'PUT /menu/items/frytki/recipe', null],
  ['waiter', 'PUT /menu/items/frytki/recipe', 'RECIPE_EDIT_BLOCKED'],
  ['supply', 'PATCH /products/towar-cebula', null],
  ['kitchen', 'PATCH /products/towar-cebula', 'FORBIDDEN'],
  ['manager', 'PATCH /venue', 'FORBIDDEN'],
])('%s: %s is answered with %s', async (name, request, error) => {
  const person = openBrowser()
  await person.signIn(name)
  // All requests share this body. The adjusting route reads none of its fields, so there it tests
  // the right and changes no value.
  expect((await person.call(request, { lines: [] })).error).toBe(error)
})
