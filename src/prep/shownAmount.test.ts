/*
 * Checks that a field left at 1.39 still means the exact 1387.5 g, while 1.4 is multiplied by 1000
 * to 1400 and an emptied field gives null.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import { shownAmount } from './shownAmount'

const labels = {} as Labels

test.each([
  ['left as it is', 1387.5, 1.39, 1.39, 1387.5],
  ['changed', 1387.5, 1.39, 1.4, 1400],
  ['emptied', 1387.5, 1.39, null, null],
  ['in small units', 999.5, 999.5, 1000, 1000],
  ['filled in', null, null, 2, 2],
])('%s, the field of %s g means what people made', (_, amount, shown, typed, meant) => {
  const field = shownAmount(labels, amount, 'g')
  expect(field.value).toBe(shown)
  expect(field.read(typed)).toBe(meant)
})
