/*
 * Pins how minutes, hours, money and weekly rules read in Polish. The labels are loaded once for
 * the whole module, since the rules for a weekday take their words from them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { WeeklyException } from './records'
import {
  clockToMinutes,
  exceptionChipText,
  hoursText,
  shiftSpanText,
  wholeMoneyText,
} from './scheduleVocabulary'

setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

// An end beyond 1440 lies on the next day: 1560 − 1440 = 120, thus 02:00, and 1440 itself reads
// 00:00. In the short form 1005 loses its 45 minutes, while the start keeps its 30.
test.each([
  [510, 1005, '08:30–16:45', '8:30–16'],
  [480, 960, '08:00–16:00', '8–16'],
  [1320, 1560, '22:00–02:00', '22–2'],
  [960, 1440, '16:00–00:00', '16–0'],
])('a shift from %s to %s reads %s, in a month %s', (start, end, text, short) => {
  expect(shiftSpanText({ start, end })).toBe(text)
  expect(shiftSpanText({ start, end }, true)).toBe(short)
})

// One decimal is kept at most: 15 minutes are 0.25 and 20 are 0.33 hours, both "0,3", and a single
// minute vanishes.
test.each([
  [450, '7,5'],
  [480, '8'],
  [15, '0,3'],
  [20, '0,3'],
  [1, '0'],
  [75_030, '1250,5'],
])('%s minutes are %s hours', (minutes, hours) => {
  expect(hoursText(minutes)).toBe(hours)
})

test('a day may end at 24:00, and work costs whole złote', () => {
  expect(clockToMinutes('24:00')).toBe(1440)
  expect(wholeMoneyText(1234.5)).toBe('1\u00a0235\u00a0zł')
})

// A limit of 0 is midnight and not a missing limit, hence "od 00:00".
test.each<[WeeklyException, string]>([
  [{ weekday: 0, kind: 'off' }, 'pon.: nie pracuje'],
  [{ weekday: 0, kind: 'prefer' }, 'pon.: chętnie pracuje'],
  [{ weekday: 0, kind: 'only', from: 600, to: 960 }, 'pon.: tylko 10:00–16:00'],
  [{ weekday: 0, kind: 'only', from: 0 }, 'pon.: tylko od 00:00'],
  [{ weekday: 0, kind: 'only', to: 960 }, 'pon.: tylko do 16:00'],
])('%j reads "%s"', (rule, text) => {
  expect(exceptionChipText(rule, labels, 'pon.')).toBe(text)
})
