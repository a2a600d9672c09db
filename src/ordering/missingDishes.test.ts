/*
 * Checks the one-line reason for a refused order: dish by dish when the failure lists them,
 * otherwise the general text of its code.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { ApiError } from '@/core/api/errors'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { orderErrorText } from './missingDishes'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const duck = { menuItemId: 'duck', name: 'Kaczka', left: 1 }
const soup = { menuItemId: 'soup', name: 'Żurek', left: 0 }

test.each([
  [
    'ORDER_ITEM_GONE',
    { dishes: [duck, soup] },
    'Kaczka: Została tylko 1\u00a0porcja · Żurek: Tego dania już nie ma',
  ],
  ['ORDER_ITEM_GONE', null, 'Tego dania już nie ma'],
  ['PAGER_BUSY', { dishes: [duck] }, 'Ten pager jest jeszcze u gościa. Wybierz inny.'],
])('%s with %o reads "%s"', (code, data, text) => {
  // PAGER_BUSY carries a dish too, but dishes are read from ORDER_ITEM_GONE alone, so the duck
  // isn't mentioned.
  expect(orderErrorText(useLabels(), new ApiError(409, code, data))).toBe(text)
})
