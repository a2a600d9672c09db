/*
 * Runs the quick order's basket on a real draft basket with one category, and looks at the lines
 * left in the shared `draft`. Only the configurator is faked: `compose` agrees to everything, and
 * `composeNew` claims the beer.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import type { MenuBoardItem } from '@/menu/records'
import { useDraftBasket } from '../draftBasket'
import { draftAsQuickBasket } from './quickOrderBasket'
import type { DraftLine } from '../records'

/**
 * Null portions leave a dish orderable; only 0 blocks it.
 */
const dish = (id: string, portions: number | null = null): MenuBoardItem => {
  return { id, name: id, price: 10, hasPhoto: false, isAlcohol: false, isAvailable: true, portions }
}
const noodles = { id: 'noodles', name: 'Makaron', priceDelta: 0, isDefault: true }
const soup: MenuBoardItem = {
  ...dish('soup'),
  optionGroups: [
    { id: 'with', name: 'Z czym', selectionType: 'single', required: true, options: [noodles] },
  ],
}
const items = [soup, dish('beer'), dish('fish', 0)]

function quickBasket() {
  const draft = ref<DraftLine[]>([])
  const basket = useDraftBasket([{ id: 'all', name: 'all', configurable: false, items }], draft)
  const compose = vi.fn(async () => true)
  const quick = draftAsQuickBasket(draft, basket, { compose, composeNew: (id) => id === 'beer' })
  return { draft, quick }
}

test('what is said as usual joins the dishes that were tapped', () => {
  const { draft, quick } = quickBasket()
  quick.tap('soup')
  const usual = { id: 'soup', qty: 2, note: '', optionIds: ['noodles'] }
  // The tap made a plain line of 1, and the usual options without a note bring it to 3 under the
  // same uid.
  const uid = quick.addLine(usual)
  expect(uid).toBe(draft.value[0]?.uid)
  const other = quick.addLine({ ...usual, note: 'bez soli' })
  // No options at all differ from the default noodles, so this is a third line, and the count is 3
  // + 2 + 2 = 7.
  quick.addLine({ ...usual, optionIds: [] })
  expect(draft.value.map(({ qty, note }) => [qty, note])).toEqual([
    [3, ''],
    [2, 'bez soli'],
    [2, ''],
  ])
  expect([quick.count('soup'), quick.lineQty(other ?? 0)]).toEqual([7, 2])
})

test('taking back starts with the plain dish, then with the last one ordered', () => {
  const { draft, quick } = quickBasket()
  quick.addLine({ id: 'soup', qty: 1, note: 'ostra', optionIds: ['noodles'] })
  quick.tap('soup')
  quick.untap('soup')
  expect(draft.value.map(({ note }) => note)).toEqual(['ostra'])
  quick.untap('soup')
  // The second `untap` took the line with the note, so this one finds no line and must do nothing.
  quick.untap('soup')
  expect(draft.value).toEqual([])
})

test('what is sold out, unknown or has to be composed is not counted', () => {
  const { draft, quick } = quickBasket()
  // Three different reasons: no portions left, no such item, and a configurator that takes the tap
  // over.
  for (const id of ['fish', 'unicorn', 'beer']) quick.tap(id)
  expect(draft.value).toEqual([])
  expect(['fish', 'unicorn', 'soup'].map(quick.blocked)).toEqual([true, true, false])
})
