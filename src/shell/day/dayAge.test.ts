/*
 * Checks isDayStale and daySinceText on the same four days, seen from half past midnight in
 * Warsaw, where an hour-old day may already be yesterday's.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { daySinceText, isDayStale } from './dayAge'
import type { DayPresence } from './dayPresence'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const now = new Date('2027-03-15T00:30:00+01:00')

test.each<[string, Partial<DayPresence>, boolean, RegExp]>([
  ['half an hour ago', { openedAt: '2027-03-15T00:10:00+01:00' }, false, /^\d/],
  ['before midnight', { openedAt: '2027-03-14T23:30:00+01:00' }, true, /^od wczoraj \d/],
  [
    'before midnight, which the venue counts as today',
    { openedAt: '2027-03-14T23:30:00+01:00', openedYesterday: false },
    false,
    /^\d/,
  ],
  [
    'three days ago',
    { openedAt: '2027-03-12T08:05:00+01:00', openedDay: '2027-03-12' },
    true,
    /^od 12\.03 \d/,
  ],
])('a day that was started %s', (_, facts, stale, since) => {
  // The case's facts come last and override these defaults. The patterns check only the words and
  // date before the time, because its digits follow the clock of the device running the test.
  const presence = { open: true, canOpen: true, onboarding: false, ...facts }
  expect(isDayStale(presence, 'Europe/Warsaw', now)).toBe(stale)
  expect(daySinceText(useLabels(), presence, 'Europe/Warsaw', now)).toMatch(since)
})
