/*
 * Checks the menu assistants through their endpoints, signed in as an owner. Each test follows the
 * same round: ask for proposals, send them back to be applied, then ask again and see that the gap
 * has closed. The expected names come from the venue's starting data, so a change to its dishes,
 * recipes or stock cards can break these tests.
 */
import { expect, test } from 'vitest'
import type {
  DescriptionAiResult,
  PackagingAiReply,
  PackagingAiResult,
  PrepTimeSuggestion,
  StationProposals,
} from '../../../src/menu/assistants/records.ts'
import type { CategoryPackaging, MenuCategory } from '../../../src/menu/editor/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

async function openAsOwner() {
  const owner = openBrowser()
  await owner.signIn('owner')
  return owner
}

test('packaging that is missing is made once, and boxes and bag are packed from then on', async () => {
  const owner = await openAsOwner()
  // Called again at the end, when the same question has to find every card in place.
  const propose = async () =>
    (await owner.call<PackagingAiResult>('POST /menu/packaging/ai/generate', {})).data
  const { products, groups, bag } = await propose()
  // A product without an id has no stock card yet; here that is the salad bowl alone.
  expect(products.filter(({ productId }) => !productId).map(({ name }) => name)).toEqual([
    'Miska na sałatkę z pokrywką',
  ])
  // A category gets no box when everything in it is alcohol or resold as bought.
  expect(groups.map(({ categoryId }) => categoryId)).not.toContain('piwo')

  // Sends the proposal back with two bags instead of one; a test can replace any part of it
  // through the argument.
  const apply = (change: object) =>
    owner.call<PackagingAiReply>('POST /menu/packaging/ai/apply', {
      products,
      groups,
      bag: { ...bag, qty: 2 },
      ...change,
    })
  // Groups are checked before any card is made, so this refusal leaves the bowl for the next call
  // to create.
  const unknown = { categoryId: 'gone', items: [{ productIndex: 0, qty: 1 }] }
  expect((await apply({ groups: [...groups, unknown] })).error).toBe('MENU_CATEGORY_NOT_FOUND')
  expect((await apply({})).data).toMatchObject({
    created: [{ name: 'Miska na sałatkę z pokrywką' }],
    linked: groups.length,
  })
  const { data: packed } = await owner.call<CategoryPackaging>('GET /menu/packaging')
  expect(packed['salatki']).toMatchObject([{ name: 'Miska na sałatkę z pokrywką', qty: 1 }])
  // The bag belongs to the whole order, so it is found in the venue's settings and not with a
  // category.
  expect((await owner.call('GET /venue')).data).toMatchObject({ packagingBagQty: 2 })
  expect((await propose()).products.every(({ productId }) => productId)).toBe(true)
})

test('what is proposed for the gaps of the menu closes them', async () => {
  const owner = await openAsOwner()
  const suggest = async (scope: string) =>
    (await owner.call<PrepTimeSuggestion[]>('POST /menu/prep-times/suggest', { scope })).data
  const times = await suggest('missing')
  expect(times.map(({ name }) => name)).toEqual([
    'Zestaw surówek',
    'Chleb z masłem',
    'Makowiec z lodami',
  ])
  // The proposal's suggestedMinutes have to be sent back as minutes.
  await owner.call('POST /menu/prep-times/apply', {
    times: times.map(({ itemId, suggestedMinutes }) => ({ itemId, minutes: suggestedMinutes })),
  })
  expect(await suggest('missing')).toEqual([])
  // With 'all', dishes that already have a time are proposed again, hence the long list.
  expect((await suggest('all')).length).toBeGreaterThan(100)

  const assign = async () =>
    (await owner.call<StationProposals>('POST /menu/assign-stations', {})).data.proposals
  const proposals = await assign()
  expect(proposals.map(({ sample, stationId }) => [sample, stationId])).toEqual([
    [['Chleb z masłem'], 'kitchen-hot'],
    [['Makowiec z lodami'], 'kitchen-cold'],
  ])
  // A proposal covers several dishes at one station, while applying takes one assignment per dish.
  await owner.call('POST /menu/assign-stations/apply', {
    assignments: proposals.flatMap(({ menuItemIds, stationId }) =>
      menuItemIds.map((menuItemId) => ({ menuItemId, stationId })),
    ),
  })
  expect(await assign()).toEqual([])
})

test('a description is read off the recipe, and whoever has none is named', async () => {
  const owner = await openAsOwner()
  const ask = async () =>
    (await owner.call<DescriptionAiResult>('POST /menu/bulk/ai/descriptions', {})).data
  const { proposals, missing, checked } = await ask()
  // Each dish looked at ends up in exactly one of the two lists.
  expect(checked).toBe(proposals.length + missing.length)
  expect(proposals).toContainEqual({
    itemId: 'cappuccino',
    name: 'Cappuccino',
    category: 'KAWA I HERBATA',
    description: 'Kawa ziarnista i mleko',
  })
  expect(missing.map(({ why }) => why)).toContain('NO_RECIPE')
  await owner.call('POST /menu/bulk/descriptions', {
    items: [{ itemId: 'cappuccino', description: 'Z mlekiem od rolnika' }],
  })
  // One fewer, because the cappuccino now has a description and is no longer looked at.
  expect((await ask()).checked).toBe(checked - 1)
  // The proposal arrives after somebody has written a text: nothing is updated, and the menu read
  // below still has the first one.
  const late = await owner.call('POST /menu/bulk/descriptions', {
    items: [{ itemId: 'cappuccino', description: 'Kawa ziarnista i mleko' }],
  })
  expect(late.data).toEqual({ updated: 0 })
  const { data: menu } = await owner.call<MenuCategory[]>('GET /menu')
  const dishes = menu.flatMap(({ items }) => items)
  expect(dishes.find(({ id }) => id === 'cappuccino')?.description).toBe('Z mlekiem od rolnika')
})
