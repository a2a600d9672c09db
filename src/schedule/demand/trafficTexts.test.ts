/*
 * Checks the sentences shown beside a traffic comparison, word for word in Polish. One neutral
 * comparison, whose plan fits, serves as the base; a case overlays the fields it is about, so that
 * the verdict follows from those alone.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test, vi } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { TrafficComparison, TrafficGap } from './records'
import { findings, periodTexts } from './trafficTexts'

// Without a browser there is no page to name the language, so a stub says Polish before any date
// or weekday is put into words.
vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
const labels = useLabels()
beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * From 1320 to 1500 minutes is 22:00 to 01:00: an end past 1440 belongs to the next day.
 */
const gap = (weekday: number, need: number): TrafficGap => ({
  weekday,
  start: 1320,
  end: 1500,
  need,
  planned: 3,
})
/**
 * The weekdays add up to the 23 sale days: nothing on Monday, five times 4, and 3 on Sunday.
 */
const comparison: TrafficComparison = {
  from: '2027-01-04',
  to: '2027-01-31',
  saleDays: 23,
  perWeekday: [0, 4, 4, 4, 4, 4, 3],
  functions: [],
  groups: [['kitchen'], ['bar', 'waiter']],
  missing: [],
  enough: true,
  short: [],
  idle: [],
  hours: [],
}

// The last two cases also pin the order of the checks: too few days outweigh a missing capacity,
// which in turn outweighs a gap.
test.each<[string, Partial<TrafficComparison>, string[]]>([
  ['fits', {}, ['Plan pasuje do ruchu.']],
  [
    'lacks people, and has too many',
    { short: [gap(4, 5)], idle: [gap(0, 2)] },
    [
      'pt. 22:00–01:00: za mało ludzi — potrzeba 5, w planie 3',
      'pon. 22:00–01:00: za dużo ludzi — potrzeba 2, w planie 3',
    ],
  ],
  [
    'can’t be judged without knowing what a person manages',
    { missing: ['kitchen', 'bar'], short: [gap(4, 5)] },
    ['Wpisz, ile jedna osoba zrobi w godzinę: kuchnia, bar.'],
  ],
  [
    'can’t be judged after a few days',
    { enough: false, missing: ['bar'] },
    ['Za mało dni ze sprzedażą. Zajrzyj tu za kilka tygodni.'],
  ],
])('a plan that %s', (_, found, texts) => {
  const told = findings(labels, { ...comparison, ...found }).map(({ text }) => text)
  expect(told).toEqual(texts)
})

test('the owner reads from which days the traffic is known', () => {
  // The kitchen is a group of one, so the last line doesn't name it.
  expect(periodTexts(labels, comparison)).toEqual([
    'Sprzedaż z 4 sty – 31 sty (23\u00a0dni)',
    'pon. 0 · wt. 4 · śr. 4 · czw. 4 · pt. 4 · sob. 4 · niedz. 3',
    'Jedna osoba robi tu naraz: bar + sala',
  ])
})
