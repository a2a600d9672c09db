/*
 * Follows an order through a change of the menu. Small menus are built for before and after;
 * `lostFromDraft` then names what is gone and corrects the lines in place, and `withOrdered` keeps
 * deleted dishes on the menu shown. The calls share one order, so later checks see the lines as
 * earlier ones left them.
 */
import { expect, test } from 'vitest'
import type { MenuBoard, MenuBoardItem } from '@/menu/records'
import { newDraftLine } from './draftLines'
import { lostFromDraft, withOrdered } from './menuChange'

function dish(id: string, answers: string[] = [], isAvailable = true): MenuBoardItem {
  const options = answers.map((name) => ({ id: name, name, priceDelta: 0, isDefault: false }))
  const group = {
    id: 'sos',
    name: 'Sos',
    selectionType: 'multi',
    required: false,
    options,
  } as const
  const item = { id, name: id, price: 10, hasPhoto: false, isAlcohol: false, portions: null }
  return { ...item, isAvailable, optionGroups: [group] }
}

function menu(...items: MenuBoardItem[]): MenuBoard {
  return [{ id: 'all', name: 'all', configurable: false, items }]
}

test('a question that must be answered has its usual answer in place of one that is gone', () => {
  const asked = (...answers: string[]) => {
    const steak = dish('stek', answers)
    const groups = steak.optionGroups?.map((group) => {
      return { ...group, selectionType: 'single' as const, required: true }
    })
    // The group keeps its id in both menus, which is how the old question is matched with the new
    // one.
    return menu({ ...steak, optionGroups: groups })
  }
  const order = [newDraftLine({ menuItemId: 'stek', qty: 1, optionIds: ['krwisty'] })]
  const now = asked('średni', 'mocno')
  expect(lostFromDraft(order, asked('krwisty', 'średni'), now)).toEqual(['stek (krwisty)'])
  // No option is marked as default, yet the question is required, so the first one offered now
  // stands in.
  expect(order[0]?.optionIds).toEqual(['średni'])
})

test('a waiter hears what the menu took from the order, once, and the rest of it stays', () => {
  const before = menu(dish('pizza', ['ostry', 'czosnkowy']), dish('zupa'), dish('tort'))
  const now = menu(dish('pizza', ['ostry']), dish('zupa', [], false))
  const order = [
    newDraftLine({ menuItemId: 'pizza', qty: 1, optionIds: ['ostry', 'czosnkowy'] }),
    newDraftLine({ menuItemId: 'zupa', qty: 1, optionIds: [] }),
    newDraftLine({ menuItemId: 'zupa', qty: 2, optionIds: [] }),
    newDraftLine({ menuItemId: 'tort', qty: 1, optionIds: [] }),
  ]
  // Two lines of zupa give one name. The pizza loses just czosnkowy: ostry still answers its
  // question, so nothing is put in its place.
  expect(lostFromDraft(order, before, now)).toEqual(['pizza (czosnkowy)', 'zupa', 'tort'])
  expect(order[0]?.optionIds).toEqual(['ostry'])

  const shown = withOrdered(now, before, order)
  expect(shown[0]?.items.map(({ id, isAvailable }) => [id, isAvailable])).toEqual([
    ['pizza', true],
    ['zupa', false],
    ['tort', false],
  ])
  // With the shown menu as the earlier one, zupa and tort are already off sale, so nobody hears of
  // them twice.
  expect(lostFromDraft(order, shown, now)).toEqual([])
  // An empty menu has no category to add to, so the old one comes back whole with its three
  // ordered dishes.
  expect(withOrdered([], before, order)[0]?.items).toHaveLength(3)
})
