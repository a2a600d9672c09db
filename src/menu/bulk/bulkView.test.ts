/*
 * Checks that the menu shown before saving and the patch sent for it follow the same rules. Small
 * menus with a single category go through createBulkView and bulkPatch together with answers for
 * the category and for single dishes. The last test is about identity instead: which dish objects
 * survive when the answers change.
 */
import { expect, test } from 'vitest'
import type { MenuBulkData, MenuBulkItem } from './records'
import { bulkPatch, createBulkView, type CategoryAnswer, type DishAnswer } from './bulkView'

const dish = (id: string, fields: Partial<MenuBulkItem> = {}): MenuBulkItem => ({
  id,
  name: id,
  vatCode: null,
  prepStationId: null,
  prepTimeMinutes: 10,
  prepMode: 'to_order',
  isAlcohol: false,
  channelOverrides: null,
  fiscalCode: null,
  hasPhoto: false,
  isResale: false,
  ...fields,
})

/**
 * The category is taxed as B and alcohol as A, so a dish without a group of its own can't become
 * alcohol until one of the two changes.
 */
const menu = (...items: MenuBulkItem[]): MenuBulkData => ({
  dimensions: ['vat'],
  categories: [{ id: 'bar', name: 'Bar', vatCode: 'B', channelsOff: [], items }],
  vatOptions: [],
  stations: [],
  basicVat: 'A',
  salesChannels: ['dine_in', 'takeout'],
})

/**
 * Gives the same answers to the view and to the patch, so that a test can hold what is shown
 * against what is sent.
 */
function answered(
  data: MenuBulkData,
  answer: CategoryAnswer | undefined,
  exceptions: Record<string, DishAnswer> = {},
) {
  const groups = new Map(answer ? [['bar', answer]] : [])
  const dishes = new Map(Object.entries(exceptions))
  const [category] = data.categories
  if (!category) throw new Error('no category')
  const shown = createBulkView()(category, groups, dishes, data.basicVat)
  return { shown, patch: bulkPatch(data, groups, dishes) }
}

// Each row has a name, the stored fields, the answer for the category and the expected fields;
// fields that aren't named aren't checked. In the fourth row the new A outranks the category's B,
// equals basicVat, and is then written on the dish itself.
test.each<[string, Partial<MenuBulkItem>, CategoryAnswer, Partial<MenuBulkItem>]>([
  ['a tax group of its own goes', { vatCode: 'A' }, { vatCode: 'C' }, { vatCode: null }],
  ['a bottle is not cooked', { isResale: true }, { prepMode: 'batch' }, { prepMode: 'to_order' }],
  ['food is no alcohol', {}, { isAlcohol: true }, { isAlcohol: false }],
  [
    'what its category is taxed as from now on decides',
    {},
    { vatCode: 'A', isAlcohol: true },
    { isAlcohol: true, vatCode: 'A' },
  ],
  ['nothing takes no time', {}, { prepTimeMinutes: null }, { prepTimeMinutes: null }],
  [
    'only the channel that was switched follows',
    { channelOverrides: { takeout: 'off', dine_in: 'off' } },
    { channels: { takeout: false } },
    { channelOverrides: { dine_in: 'off' } },
  ],
])('of an answer for all: %s', (_, stored, answer, expected) => {
  const { shown } = answered(menu(dish('one', stored)), answer)
  expect(shown.items[0]).toMatchObject(expected)
})

test('an exception stands beside the answer of its category', () => {
  const { shown, patch } = answered(
    menu(dish('beer'), dish('juice', { channelOverrides: { dine_in: 'off' } })),
    { prepTimeMinutes: 5, channels: { takeout: false } },
    { juice: { prepTimeMinutes: null, channels: { takeout: true } }, gone: { fiscalCode: '7' } },
  )
  // Beer takes the 5 of its category. Juice stays at null, since null is an answer of its own and
  // not a missing one.
  expect(shown.items.map(({ prepTimeMinutes }) => prepTimeMinutes)).toEqual([5, null])
  // Beer has no entry, as the group covers it, and gone has none because the menu has no such
  // dish. Juice keeps its stored dine_in and adds takeout 'on' against the category's new 'off'.
  expect(patch).toEqual({
    groups: [{ categoryId: 'bar', prepTimeMinutes: 5, channelsOff: ['takeout'] }],
    items: [
      {
        itemId: 'juice',
        prepTimeMinutes: null,
        channelOverrides: { dine_in: 'off', takeout: 'on' },
      },
    ],
  })
})

test('a dish that an answer does not concern stays the same object', () => {
  const view = createBulkView()
  const { categories } = menu(dish('beer'), dish('juice'))
  const [category] = categories
  if (!category) throw new Error('no category')
  const none = new Map<string, CategoryAnswer>()
  const before = view(category, none, new Map(), 'A')
  // The maps are new at each call, which doesn't matter: what is compared is the answer found for
  // each dish.
  const after = view(category, none, new Map([['beer', { isAlcohol: true }]]), 'A')
  expect(after.items[0]).not.toBe(before.items[0])
  expect(after.items[1]).toBe(before.items[1])
  // Taking the answer for beer back leaves juice alone too, as nothing that it is made from
  // differed in the three calls.
  expect(view(category, none, new Map(), 'A').items[1]).toBe(before.items[1])
})
