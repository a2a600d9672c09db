/*
 * Checks the two pure functions of the service hours: the closing time moved by a quarter and the
 * takeout line for guests.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { guestAppLines, quarterLater } from './serviceHours'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

test.each([
  ['21:00', '21:15'],
  ['23:50', '00:05'],
  [null, '18:22'],
])('a quarter after %s is %s', (until, later) => {
  // 23:50 is minute 1430; 15 more make 1445, which wraps at 1440 to 00:05. Without a closing time,
  // 18:07 is the start.
  expect(quarterLater(until, new Date(2027, 0, 1, 18, 7))).toBe(later)
})

const taken = { takeoutEnabled: true, opened: true, pickup: true, delivery: true }

test.each([
  [{}, 'przyjmowane — odbiór i dostawa'],
  [{ delivery: false }, 'odbiór tak, dostawa nie — żaden kurier nie jest gotowy'],
  [{ delivery: false, deliveryEnabled: false }, 'przyjmowane — odbiór'],
  [{ opened: false }, 'nieprzyjmowane — dopóki nie rozpoczniesz dnia'],
])('guests who order takeout (%j) read the truth', (facts, line) => {
  // tableOrders is left out, so no line for tables follows.
  const takeout = { ...taken, deliveryEnabled: true, ...facts }
  expect(guestAppLines(useLabels(), takeout, null, true)).toEqual([line])
})
