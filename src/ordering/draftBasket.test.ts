/*
 * Exercises the waiter's basket on a tiny menu: counting by taps, splitting lines, what is sent,
 * totals and texts. Each test builds its own draft and reads the result from that same list,
 * because the basket changes it in place.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import type { MenuBoardCategory, MenuBoardItem } from '@/menu/records'
import { useDraftBasket } from './draftBasket'
import { nextLineUid } from './draftLines'
import type { DraftLine } from './records'

const dish = (id: string, fields: Partial<MenuBoardItem> = {}): MenuBoardItem => ({
  id,
  name: id,
  price: 10,
  hasPhoto: false,
  isAlcohol: false,
  isAvailable: true,
  portions: null,
  ...fields,
})

const option = (id: string, isDefault = false) => ({ id, name: id, priceDelta: 0, isDefault })

/**
 * Broth has a default option, "thin", and a standard portion of factor 1, which together decide
 * whether a line counts as plain. Borscht costs 0.1 so that sums run into floating-point
 * remainders.
 */
const menu: MenuBoardCategory[] = [
  {
    id: 'soups',
    name: 'ZUPY',
    configurable: false,
    items: [
      dish('broth', {
        portionSizes: [
          { name: '½', factor: 0.5, isDefault: false },
          { name: '1×', factor: 1, isDefault: true },
        ],
        optionGroups: [
          {
            id: 'noodles',
            name: 'Makaron',
            selectionType: 'single',
            required: true,
            options: [option('thin', true), { ...option('thick'), priceDelta: 1.5 }],
          },
          {
            id: 'without',
            name: 'Bez',
            selectionType: 'multi',
            kind: 'composition',
            required: false,
            options: [{ ...option('carrot'), removesIngredientId: 'carrot' }],
          },
        ],
      }),
      dish('borscht', { price: 0.1 }),
    ],
  },
]

/**
 * Unless overridden, this is a plain line: default option, full portion, no delay and no note.
 * Each call takes a fresh uid, which the basket uses to find lines.
 */
function line(fields: Partial<DraftLine> = {}): DraftLine {
  return {
    uid: nextLineUid(),
    menuItemId: 'broth',
    qty: 1,
    optionIds: ['thin'],
    portionFactor: 1,
    delayMinutes: 0,
    note: '',
    ...fields,
  }
}

function basketWith(...lines: DraftLine[]) {
  const draft = ref(lines)
  const orderDelay = ref(0)
  return { draft, orderDelay, ...useDraftBasket(menu, draft, orderDelay) }
}

test('taps grow one line of the dish, with its usual options', () => {
  const { draft, dq, setQty } = basketWith()
  setQty('broth', dq('broth') + 1)
  // 1 + 1.7 = 2.7 is rounded down to 2. Below, -1 is raised to 0, and a line of 0 is removed.
  setQty('broth', dq('broth') + 1.7)
  expect(draft.value).toMatchObject([{ menuItemId: 'broth', qty: 2, optionIds: ['thin'] }])
  setQty('broth', -1)
  expect(draft.value).toEqual([])
})

test.each<[wish: string, Partial<DraftLine>]>([
  ['a note', { note: 'bez soli' }],
  ['another option', { optionIds: ['thick'] }],
  ['something left out', { optionIds: ['thin', 'carrot'] }],
  ['half a portion', { portionFactor: 0.5 }],
  ['a delay', { delayMinutes: 10 }],
])('a line with %s is left alone by taps', (_, wish) => {
  const { draft, dq, setQty } = basketWith(line({ qty: 3, ...wish }))
  // The count covers the plain line alone, so 3 pieces with a wish read as 0. Setting 1 therefore
  // adds a second line, and setting 0 takes only that one away.
  expect(dq('broth')).toBe(0)
  setQty('broth', 1)
  expect(draft.value.map(({ qty }) => qty)).toEqual([3, 1])
  setQty('broth', 0)
  expect(draft.value.map(({ qty }) => qty)).toEqual([3])
})

test('a line can be taken apart in its place, so that each piece gets its own wishes', () => {
  const three = line({ qty: 3, note: 'ostro' })
  const { draft, splitLine } = basketWith(line(), three, line({ menuItemId: 'borscht' }))
  // The line is looked up by its uid, so the object passed in need not be the one held in the
  // draft.
  splitLine(three)
  expect(draft.value.map(({ menuItemId, qty, note }) => [menuItemId, qty, note])).toEqual([
    ['broth', 1, ''],
    ['broth', 1, 'ostro'],
    ['broth', 1, 'ostro'],
    ['broth', 1, 'ostro'],
    ['borscht', 1, ''],
  ])
  expect(new Set(draft.value.map(({ uid }) => uid)).size).toBe(5)
  // Each piece has its own copy of the option list; with a shared array, this push would show up
  // in the next piece too.
  draft.value[1]?.optionIds.push('carrot')
  expect(draft.value[2]?.optionIds).toEqual(['thin'])
})

test('only what says something is sent, and a delay of the whole order counts first', () => {
  const { draftLines, orderDelay } = basketWith(
    line({ menuItemId: 'borscht', optionIds: [], note: '  ' }),
    line({ qty: 2, portionFactor: 0.5, note: ' gorący ', delayMinutes: 10 }),
    line({ qty: 0 }),
  )
  const soup = { menuItemId: 'broth', qty: 2, optionIds: ['thin'], portionFactor: 0.5 }
  // The line with quantity 0 is gone, notes are trimmed, and fields left at their defaults are
  // omitted, such as the blank note and full portion of the borscht.
  expect(draftLines.value).toEqual([
    { menuItemId: 'borscht', qty: 1 },
    { ...soup, note: 'gorący', delayMinutes: 10 },
  ])
  // A delay of the whole order replaces the 10 minutes of the second line rather than adding to
  // them, and also reaches the line that had none.
  orderDelay.value = 15
  expect(draftLines.value.map(({ delayMinutes }) => delayMinutes)).toEqual([15, 15])
})

test('the total has no crumbs, and a dish that left the menu costs nothing', () => {
  const { draftTotal, draftCount } = basketWith(
    line({ menuItemId: 'borscht', qty: 3 }),
    line({ qty: 2, optionIds: ['thick'], portionFactor: 0.5 }),
    line({ menuItemId: 'gone' }),
  )
  // Borscht gives 3 × 0.1 = 0.3. Half a broth is 10 × 0.5 + 1.5 = 6.5, as the portion scales the
  // dish but not the option's surcharge, and two make 13. The missing dish adds 0 here but still
  // counts as a piece below.
  expect(draftTotal.value).toBe(13.3)
  expect(draftCount.value).toBe(6)
})

test('a line says its size and options; the standard portion goes without saying', () => {
  const { lineOptionNames, sizeName } = basketWith()
  const half = line({ portionFactor: 0.5, optionIds: ['thick', 'unknown', 'carrot'] })
  // An option id the menu doesn't know is skipped, and one that removes an ingredient gets a minus
  // sign.
  expect(lineOptionNames(half)).toBe('½, thick, − carrot')
  // Factors match within 0.001, so 0.9995 is taken as the standard portion, which has no text.
  expect(sizeName('broth', 0.9995)).toBe('')
})
