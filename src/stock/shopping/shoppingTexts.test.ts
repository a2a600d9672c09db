/*
 * Checks how amounts and partial deliveries are worded, with the real Polish labels. Each case
 * lays a few fields over one plain entry.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { ShoppingEntry } from './records'
import { amountText, partialText } from './shoppingTexts'

// The store must be active and the labels loaded before useLabels is read, hence the order.
setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

const butter: ShoppingEntry = { id: 'a', name: 'Masło', status: 'todo', source: 'stock' }

test.each<[Partial<ShoppingEntry>, string]>([
  [{ buyAmount: 2.5, buyUnit: 'kg', rawAmount: 2500, rawUnit: 'g' }, '2,5 kg'],
  [{ rawAmount: 400, rawUnit: 'g' }, '~400 g'],
  [{}, ''],
])('%j is written "%s"', (amounts, text) => {
  // Non-breaking spaces are replaced so that the expected texts can be typed plainly.
  expect(amountText(labels, { ...butter, ...amounts }).replaceAll('\u00a0', ' ')).toBe(text)
})

// Without partialFrom the order is reckoned as 2 received + 3 left = 5; a given 6 wins over that
// sum.
test.each<[Partial<ShoppingEntry>, string]>([
  [{ receivedAmount: 2, buyAmount: 3 }, 'przyjęto 2 z 5 kg — do kupienia 3 kg'],
  [{ receivedAmount: 2, buyAmount: 3, partialFrom: 6 }, 'przyjęto 2 z 6 kg — do kupienia 3 kg'],
  [{ receivedAmount: 0, buyAmount: 3 }, ''],
  [{ receivedAmount: 2, buyAmount: 3, status: 'bought' }, ''],
])('%j came in part: "%s"', (entry, text) => {
  expect(partialText(labels, { ...butter, buyUnit: 'kg', ...entry })).toBe(text)
})
