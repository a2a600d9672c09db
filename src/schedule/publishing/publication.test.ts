/*
 * Pins down the Polish sentences about publishing and the part of a period that is already over.
 * The labels are loaded once for all tests, and the cases share one week, Monday 4 to Sunday 10
 * January 2027.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { periodOf } from '../period/schedulePeriod'
import type { ScheduleReplies } from '../records'
import { pastPart, publicationText, publishedNotice } from './publication'

vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
setActivePinia(createPinia())
useAuthStore().language = 'pl'
await loadPolishLabels()
const labels = useLabels()

/**
 * The place in the list doubles as the weekday, so the 4th gets 0, which is Monday.
 */
const days = ['04', '05', '06', '07', '08', '09', '10'].map((day, weekday) => ({
  day: `2027-01-${day}`,
  weekday,
}))
const publication = (fromDay: string, toDay: string) => ({
  fromDay: `2027-01-${fromDay}`,
  toDay: `2027-01-${toDay}`,
  publishedAt: '2027-01-02T12:00:00Z',
  publishedByName: 'Marek',
})

// The week is walked day by day, so the order of the publications doesn't matter to the spans: 4–6
// and 7–10 meet and count as whole. With the 6th and 8th uncovered, three spans remain. Date and
// name come from the first publication in the list.
test.each([
  ['the whole week', [publication('01', '31')], 'Opublikowano 2 sty, Marek'],
  [
    'its days in two steps',
    [publication('07', '10'), publication('04', '06')],
    'Opublikowano 2 sty, Marek',
  ],
  [
    'some of its days',
    [publication('09', '10'), publication('04', '05'), publication('07', '07')],
    'Opublikowano 2 sty, Marek · tylko 4 sty – 5 sty, 7 sty, 9 sty – 10 sty',
  ],
  ['nothing yet', [], undefined],
])('published: %s', (_, publications, text) => {
  const said = publicationText(labels, { days, publications })?.text
  expect(said?.replaceAll('\u00a0', ' ')).toBe(text)
})

// Those told are both groups together, 3 + 2 = 5; parts with a count of zero leave no sentence
// behind.
test.each([
  [{ notice: { now: 3, later: 0 } }, 'Grafik opublikowany. 3\u00a0osoby dostają powiadomienie.'],
  [{}, `Grafik opublikowany. ${labels.SCHED_PUB_NOBODY}`],
  [
    { notice: { now: 3, later: 2, at: new Date(2027, 0, 5, 6).toISOString() }, skippedPast: 1 },
    'Grafik opublikowany. 5\u00a0osób dostaje powiadomienie. 2\u00a0z nich dostaną je dopiero o 06:00, po ciszy nocnej. 1\u00a0zmiana już minęła i została pominięta.',
  ],
])('after publishing with %j', (reply, text) => {
  expect(publishedNotice(labels, reply as ScheduleReplies['publish'])).toBe(text)
})

// Only a day inside the week, after its first, has something behind it. On the 4th nothing is over
// yet, and on the 11th the period no longer runs, so both give null.
test.each([
  ['2027-01-06', { from: '2027-01-04', to: '2027-01-05' }],
  ['2027-01-04', null],
  ['2027-01-11', null],
])('on %s, %j of the week is over', (today, past) => {
  expect(pastPart(periodOf('week', '2027-01-04'), today)).toEqual(past)
})
