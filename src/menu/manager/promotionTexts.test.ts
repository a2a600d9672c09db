/*
 * Checks the short badge and the schedule line of a promotion against the real Polish labels, one
 * table of cases for each. The labels are loaded afresh before each case.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import ownerLabels from '@/core/i18n/polish/owner.json'
import { useTranslationsStore } from '@/core/i18n/translations'
import { promotionBadgeText, promotionScheduleText } from './promotionTexts'
import type { PromotionSwitch } from './records'

beforeEach(async () => {
  fakePage()
  vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
  // The store below can only be used once a Pinia is active.
  setActivePinia(createPinia())
  await loadPolishLabels()
  useTranslationsStore().registerOwnerFallback(ownerLabels)
})

test.each<[PromotionSwitch['benefit'], number, string]>([
  ['percent', 15, '−15%'],
  ['amount', 5, '−5 zł'],
  ['fixed_price', 20, '20 zł'],
  ['second_cheaper', 50, '2. −50%'],
  ['free_item', 0, 'Gratis (pozycja za darmo)'],
  ['free_delivery', 0, 'Darmowa dostawa'],
])('%s of %d reads "%s"', (benefit, value, text) => {
  const money = (amount: number) => `${amount} zł`
  expect(promotionBadgeText(useLabels(), { benefit, value }, money)).toBe(text)
})

// Either end of a period may be open. In "0,9,6" the 0 is Monday and the 6 Sunday, while 9 is no
// weekday and is left out without spoiling the rest.
test.each([
  [{}, ''],
  [{ dateTo: '2020-03-14' }, '… – 14.03.2020'],
  [{ dateFrom: '2020-03-01', weekdays: '0,9,6' }, '1.03.2020 – … · Poniedziałek, Niedziela'],
  [{ weekdays: '', hourFrom: '16:00', hourTo: '18:00' }, '16:00–18:00'],
  [{ hourTo: '18:00' }, '–18:00'],
])('%j runs "%s"', (schedule, text) => {
  expect(promotionScheduleText(useLabels(), schedule)).toBe(text)
})
