/*
 * Checks the badge text in Polish, kind by kind. Each case starts with a fake page in that
 * language, a fresh store and loaded labels, since the texts come from the labels.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { fakePage } from '../../../tests/rules/fakePage'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { promoBadge } from './promotion'

beforeEach(async () => {
  fakePage()
  vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const money = (amount: number) => `${amount} zł`

test.each([
  [{ kind: 'percent', value: 12.5 }, '−12,5%'],
  [{ kind: 'percent', value: 15, minQty: 3, endsAt: '18:00' }, '−15% od 3 szt. · do 18:00'],
  [{ kind: 'amount', value: 5, minQty: 1 }, '−5 zł'],
  [{ kind: 'fixed_price', value: 20, promoPrice: 19 }, '19 zł'],
  [{ kind: 'fixed_price', value: 20 }, '20 zł'],
  [{ kind: 'second_cheaper', value: 50, endsDate: '2020-03-14' }, '2. −50% · do 14.03.2020'],
  // A kind that only newer servers know says nothing.
  [{ kind: 'free_item', value: 1, endsAt: '18:00' }, ''],
])('%o reads "%s"', (promo, text) => {
  // The cast lets the table hold a kind outside the type; `free_item` gets no benefit text, so its
  // end time isn't written either.
  expect(promoBadge(useLabels(), promo as Parameters<typeof promoBadge>[1], money)).toBe(text)
})
