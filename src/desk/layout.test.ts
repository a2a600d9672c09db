/*
 * Checks which tabs a layout yields and in what order, and which tab a link finds among them.
 */
import { expect, test } from 'vitest'
import { deskTabs, findTab, type DeskLayout } from './layout'

const hot = { id: 'hot', kind: 'kitchen', name: 'Kuchnia gorąca' } as const
const cold = { id: 'cold', kind: 'kitchen', name: 'Zimna' } as const
const bar = { id: 'b', kind: 'bar', name: 'Bar' } as const

// Single tabs ignore the order they are given in, while stations keep theirs: cold, bar, hot. With
// stations present, the word "kitchen" adds no tab of its own. A word without a board, such as
// "bufet", is dropped.
test.each<[string, DeskLayout, string[]]>([
  [
    'single tabs in the order of the work',
    { tabs: ['kurier', 'lada', 'bar', 'kitchen', 'sala'] },
    ['sala', 'kitchen', 'bar', 'lada', 'kurier'],
  ],
  [
    'a tab for each station, also of a kind that is not listed',
    { tabs: ['lada', 'sala', 'kitchen'], stations: [cold, bar, hot] },
    ['sala', 'st:cold', 'st:b', 'st:hot', 'lada'],
  ],
  ['no stations means single tabs', { tabs: ['kitchen'], stations: [] }, ['kitchen']],
  ['nothing assigned', { tabs: ['bufet'] }, []],
])('%s', (_, layout, keys) => {
  expect(deskTabs(layout).map(({ key }) => key)).toEqual(keys)
})

test('a link to the kitchen opens the first kitchen station, or nothing', () => {
  // The bar stands first here, so the kitchen is found by its kind and not by its position.
  const tabs = deskTabs({ tabs: [], stations: [bar, hot, cold] })
  expect(findTab(tabs, 'kitchen')?.key).toBe('st:hot')
  expect(findTab(tabs, 'st:cold')?.key).toBe('st:cold')
  expect(findTab(tabs, 'kurier')).toBeUndefined()
})
