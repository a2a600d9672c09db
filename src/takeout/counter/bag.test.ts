/*
 * Checks how a bag prices, merges and limits its lines, using one dish with three portions. Each
 * test opens its own bag over plain refs, changes it through the bag's methods and reads the lines
 * back. The labels must be loaded first, because the name of a removed ingredient is built from
 * them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { ref } from 'vue'
import { loadPolishLabels } from '@/core/i18n/labels'
import type { MenuBoardItem } from '@/menu/records'
import { useBag } from './bag'
import type { BagLine } from './records'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const soup: MenuBoardItem = {
  id: 'soup',
  name: 'Żurek',
  price: 20,
  hasPhoto: false,
  isAlcohol: false,
  isAvailable: true,
  portions: 3,
  portionSizes: [
    { name: 'Zwykła', factor: 1, isDefault: true },
    { name: 'Duża', factor: 1.5, isDefault: false },
  ],
  optionGroups: [
    {
      id: 'extras',
      name: 'Dodatki',
      selectionType: 'multi',
      required: false,
      options: [
        { id: 'egg', name: 'Jajko', priceDelta: 3, isDefault: false },
        {
          id: 'no-onion',
          name: 'cebuli',
          priceDelta: 0,
          isDefault: false,
          removesIngredientId: 'onion',
        },
      ],
    },
  ],
}

function openBag() {
  const lines = ref<BagLine[]>([])
  const ignoreStock = ref(false)
  const items = new Map([[soup.id, soup]])
  const bag = useBag(
    lines,
    () => items,
    () => ignoreStock.value,
  )
  return { lines, ignoreStock, bag }
}

test('a line costs its portion with its extras, and says what was chosen', () => {
  const { lines, bag } = openBag()
  // Only the dish is scaled by the portion, not the extra: 20 × 1.5 + 3 = 33.
  bag.add(soup, 1, { optionIds: ['egg', 'no-onion'], portionFactor: 1.5 })
  expect(lines.value).toMatchObject([
    { unitPrice: 33, portionName: 'Duża', optionNames: ['Jajko', 'bez cebuli'] },
  ])
})

test('plain ones are one line, and no line takes more than there is', () => {
  const { lines, bag } = openBag()
  bag.add(soup, 1)
  bag.add(soup, 1, { optionIds: ['egg'] })
  // Two of the three portions are in the bag by now, so 5 is cut to 1 and joins the plain line.
  bag.add(soup, 5)
  expect(lines.value.map(({ qty }) => qty)).toEqual([2, 1])
  expect(bag.add(soup, 1)).toBeUndefined()
})

test('a bag that was filled without limits comes down to what there is, never below nothing', () => {
  const { lines, ignoreStock, bag } = openBag()
  ignoreStock.value = true
  bag.add(soup, 2)
  bag.add(soup, 4, { optionIds: ['egg'] })
  ignoreStock.value = false
  // Six are in the bag against three portions. The plain line has room for 3 - 6 + 2 = -1, held at
  // 0, so it goes entirely instead of dropping to 1.
  bag.takeOne(soup.id)
  expect(lines.value.map(({ qty }) => qty)).toEqual([4])
  bag.takeOne(soup.id)
  expect(lines.value.map(({ qty }) => qty)).toEqual([3])
})
