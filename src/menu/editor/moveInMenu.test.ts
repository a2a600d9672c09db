/*
 * Checks where a dragged dish or category lands, on a small menu written as text. Each case
 * compares the outcome, written in a similar way, with the expected order, or with null where
 * nothing moves; the last test covers the order that is sent.
 */
import { expect, test } from 'vitest'
import type { MenuCategory, MenuItem } from './records'
import { menuOrder, moveInMenu, type MenuSpot } from './moveInMenu'

const menu = ['a:1 2 3', 'b:4', 'c:'].map((line) => {
  const [id = '', ids = ''] = line.split(':')
  // 'c:' leaves an empty text, which is filtered out so that the category has no dishes.
  const items = ids.split(' ').filter(Boolean)
  return { id, items: items.map((item) => ({ id: item, categoryId: id }) as MenuItem) }
}) as MenuCategory[]

const category = (id: string): MenuSpot => ({ kind: 'category', id })
const item = (id: string): MenuSpot => ({ kind: 'item', id })

// Dish 1 dropped on 3: without it 2 and 3 remain, 3 is at place 1, and 1 goes in there, giving
// 213.
test.each([
  [category('a'), category('c'), 'b:4 a:123 c:'],
  [category('c'), category('a'), 'c: a:123 b:4'],
  [category('a'), category('a'), null],
  [category('a'), item('4'), null],
  [item('3'), item('1'), 'a:312 b:4 c:'],
  [item('1'), item('3'), 'a:213 b:4 c:'],
  [item('1'), item('4'), 'a:23 b:14 c:'],
  [item('1'), category('b'), 'a:23 b:41 c:'],
  [item('1'), category('a'), 'a:231 b:4 c:'],
  [item('1'), item('1'), null],
  [item('9'), item('1'), null],
])('%o dropped on %o gives %s', (dragged, target, order) => {
  const moved = moveInMenu(menu, dragged, target)
  const text = moved?.map(({ id, items }) => `${id}:${items.map((one) => one.id).join('')}`)
  expect(text?.join(' ') ?? null).toBe(order)
})

test('the platform gets the whole order, with each dish in its new category', () => {
  const moved = moveInMenu(menu, item('1'), category('c')) ?? []
  expect(menuOrder(moved)).toEqual({
    categories: [
      { id: 'a', sortOrder: 0 },
      { id: 'b', sortOrder: 1 },
      { id: 'c', sortOrder: 2 },
    ],
    items: [
      { id: '2', categoryId: 'a', sortOrder: 0 },
      { id: '3', categoryId: 'a', sortOrder: 1 },
      { id: '4', categoryId: 'b', sortOrder: 0 },
      { id: '1', categoryId: 'c', sortOrder: 0 },
    ],
  })
  // The dish itself must name its new category too.
  expect(moved[2]?.items[0]?.categoryId).toBe('c')
})
