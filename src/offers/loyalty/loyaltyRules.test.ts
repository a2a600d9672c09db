/*
 * Checks what loyaltyChange would store and how the summary reads, without a page or a server.
 * Each row lays a few differences over one complete, running program, so a result of undefined
 * comes from those differences alone.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { loyaltyChange, loyaltySummaryText } from './loyaltyRules'
import type { LoyaltyProgram, LoyaltyRules } from './records'

// The summaries are compared word for word in Polish, so the store, the language and the labels
// must be there first.
beforeAll(async () => {
  setActivePinia(createPinia())
  useAuthStore().language = 'pl'
  await loadPolishLabels()
})

const program: LoyaltyProgram = {
  enabled: true,
  mode: 'visit',
  minAmount: null,
  target: 10,
  rewardKind: 'item',
  rewardItemId: 'flat-white',
  rewardAmount: null,
  rewardPercent: null,
  rewardCap: null,
  expiryMonths: 12,
  rewardName: 'Flat white',
  currencySymbol: 'zł',
  shared: [],
}
const off = { enabled: false }
const percent = { rewardKind: 'percent', rewardPercent: 10, rewardCap: 20 } as const

// With the card on, amount mode without a least bill gives undefined; with it off, the same choice
// is stored together with its null. A target of 2 passes even beside a percentage without a cap,
// as it isn't part of the reward.
test.each<[keyof LoyaltyRules, Partial<LoyaltyRules>, Partial<LoyaltyRules> | undefined]>([
  ['mode', { mode: 'amount' }, undefined],
  ['mode', { mode: 'amount', ...off }, { mode: 'amount', minAmount: null }],
  ['mode', { mode: 'visit' }, { mode: 'visit' }],
  ['minAmount', { mode: 'amount', minAmount: 25 }, { mode: 'amount', minAmount: 25 }],
  ['minAmount', { mode: 'amount', minAmount: 0 }, undefined],
  ['rewardKind', { rewardKind: 'percent' }, undefined],
  ['rewardKind', { ...percent, ...off }, percent],
  ['rewardPercent', { ...percent, rewardCap: null }, undefined],
  ['rewardCap', percent, percent],
  ['rewardAmount', { rewardKind: 'amount', rewardAmount: 0 }, undefined],
  ['target', { target: 2, ...percent, rewardCap: null }, { target: 2 }],
  ['enabled', off, off],
])('%s with %j stores %j', (field, rules, stored) => {
  expect(loyaltyChange(field, { ...program, ...rules })).toEqual(stored)
})

// Polish counts 3 pieczątki but 10 pieczątek, so both plural forms are covered. A reward without a
// name reads as a dash.
test.each<[Partial<LoyaltyProgram>, string]>([
  [{ target: 3 }, 'Gość zbiera 3\u00a0pieczątki i dostaje: Flat white'],
  [{ rewardName: null }, 'Gość zbiera 10\u00a0pieczątek i dostaje: —'],
  [
    { rewardKind: 'amount', rewardAmount: 12.5 },
    'Gość zbiera 10\u00a0pieczątek i dostaje: 12.5 zł',
  ],
  [percent, 'Gość zbiera 10\u00a0pieczątek i dostaje: −10% rachunku, najwyżej 20 zł'],
])('with %j the owner reads "%s"', (rules, text) => {
  expect(loyaltySummaryText(useLabels(), { ...program, ...rules })).toBe(text)
})
