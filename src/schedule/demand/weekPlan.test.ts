/*
 * Checks the way from stored rows to the editable week and back, and the helpers that fill the
 * week in. Stored times are minutes and may run past 1440, while the form has clock times, so
 * shifts over midnight are what could get lost between them.
 */
import { expect, test } from 'vitest'
import { weekdays } from '@/core/i18n/weekdays'
import type { DemandRow } from '../records'
import { allLike, isTooLong, needsOn, nextNeed, plannedRows, weekPlan } from './weekPlan'

/**
 * Friday from 22:00 to 06:00: 1800 − 1440 = 360 minutes into the next day.
 */
const evening: DemandRow = { weekday: 4, skill: 'crew', start: 1320, end: 1800, count: 2 }
const delivery: DemandRow = { weekday: 4, skill: 'courier', start: 720, end: 1200, count: 1 }

test('a plan that nobody changes is saved as it was read', () => {
  const morning = { ...evening, start: 480, end: 960 }
  const week = weekPlan([delivery, evening, morning])
  expect(needsOn(week, 'crew', 4)[1]).toEqual({ start: '22:00', end: '06:00', count: 2 })
  // The same rows, but sorted: the crew before couriers, and within a plan by start.
  expect(plannedRows(week)).toEqual([morning, evening, delivery])
})

// Sixteen hours still pass and seventeen don't. Equal times mean a whole day, not nothing, and
// with nobody needed the length is no matter.
test.each([
  ['22:00', '06:00', 2, false],
  ['06:00', '22:00', 1, false],
  ['05:00', '22:00', 1, true],
  ['08:00', '08:00', 1, true],
  ['05:00', '22:00', 0, false],
])('hours from %s to %s for %s people are too long: %s', (start, end, count, isLong) => {
  const need = { start, end, count }
  expect(isTooLong(need)).toBe(isLong)
  // A need with nobody in it is dropped as well, though it isn't too long.
  expect(plannedRows({ 'crew 0': [need] })).toHaveLength(isLong || !count ? 0 : 1)
})

// The next need takes over at the last end and lasts 480 minutes: 20:00 is 1200, and 1680 reads
// 04:00.
test.each([
  [[], '08:00', '16:00'],
  [['12:00–20:00'], '20:00', '04:00'],
  [['12:00–20:00', '18:00–00:00'], '00:00', '08:00'],
])('after %j the next hours are from %s to %s', (spans, start, end) => {
  const needs = spans.map((span) => {
    const [from = '', to = ''] = span.split('–')
    return { start: from, end: to, count: 1 }
  })
  expect(nextNeed(needs, 3)).toEqual({ start, end, count: 3 })
})

test('a day is copied with all its plans, and nothing of the other days is left', () => {
  // Monday already has a delivery; it has to be replaced, or two would stand there.
  const week = allLike(weekPlan([evening, delivery, { ...delivery, weekday: 0 }]), 4)
  const wanted = weekdays.flatMap((weekday) => [
    { ...evening, weekday },
    { ...delivery, weekday },
  ])
  expect(plannedRows(week)).toEqual(wanted)
})
