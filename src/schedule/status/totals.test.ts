/*
 * Pins the line that sums up a period: its hours, its cost with notes on missing rates, and
 * overtime. Polish is set and its labels are loaded before the tests, since the texts depend on
 * the language's plurals and decimal comma.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { worker } from '../../../tests/rules/schedule'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { SchedulePay } from '../records'
import { totalsText } from './totals'

vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
setActivePinia(createPinia())
useAuthStore().language = 'pl'
await loadPolishLabels()

const people = [worker('kasia'), worker('piotr'), worker('olga', { role: 'owner' })]
/**
 * Each entry starts as eight hours without any cost, so a case names only what sets it apart.
 */
const pay = (userId: string, more: Partial<SchedulePay>): SchedulePay => ({
  userId,
  minutes: 480,
  ot50: 0,
  ot100: 0,
  extra: 0,
  ...more,
})

// Three entries of 480 minutes make 24 hours, yet only piotr counts as lacking a rate, because
// olga is an owner. In the last case the known 120 is the cost, and 60 + 30 minutes of overtime
// make 1,5 h.
test.each([
  ['all rates known', [pay('kasia', { cost: 240 })], 'Razem godzin: 8 h · Koszt: 240 zł'],
  [
    'one person without a rate, and an owner, who has none',
    [pay('kasia', { cost: 240 }), pay('piotr', {}), pay('olga', {})],
    'Razem godzin: 24 h · Koszt: 240 zł (1 osoba bez stawki)',
  ],
  [
    'a rate for some days, and overtime',
    [pay('kasia', { costPartial: true, costKnown: 120, ot50: 60, ot100: 30 })],
    'Razem godzin: 8 h · Koszt: 120 zł (1 osoba ze stawką tylko na część dni) · Nadgodziny: 1,5 h',
  ],
])('the sum with %s', (_, entries, text) => {
  const total = totalsText(useLabels(), { people, pay: entries }, 'zł')
  // Numbers and units are held together by non-breaking spaces, replaced here so that the expected
  // texts can be typed plainly.
  expect(total.replaceAll('\u00a0', ' ')).toBe(text)
})

// kasia has no rate here, but the note on it goes away together with the cost.
test('who may not see what the work costs reads its hours', () => {
  const total = totalsText(useLabels(), { people, pay: [pay('kasia', {})], money: false }, 'zł')
  expect(total).toBe('Razem godzin: 8 h')
})
