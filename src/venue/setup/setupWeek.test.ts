/*
 * Checks the way from a few answers to a stored week and back, including which answers are
 * missing. Each case changes a few fields of the usual week, and the result is compared as
 * readable text for Monday and Sunday.
 */
import { expect, test } from 'vitest'
import { dayText, weekOf } from '../hours/week'
import { answersOfWeek, isBreakGiven, missingHours, usualWeek, weekOfAnswers } from './setupWeek'

const withBreak = { hasBreak: true }
const otherWeekend = { weekendDiffers: true }

test.each([
  ['agreed with as it is', {}, '10:00–22:00', '10:00–22:00'],
  [
    'a break, also at a weekend with other hours',
    { ...withBreak, ...otherWeekend },
    '10:00–15:00, 17:00–22:00',
    '11:00–15:00, 17:00–23:00',
  ],
  [
    'a weekend that begins within the break',
    { ...withBreak, ...otherWeekend, weekendOpensAt: '16:00' },
    '10:00–15:00, 17:00–22:00',
    '16:00–23:00',
  ],
  [
    'hours past midnight',
    { ...withBreak, opensAt: '18:00', closesAt: '02:00' },
    '18:00–02:00',
    '18:00–02:00',
  ],
  ['Sundays off', { days: [5, 0] }, '10:00–22:00', ''],
])('%s', (_, answers, monday, sunday) => {
  // Index 0 is Monday and 6 is Sunday. A weekend from 16:00 isn't split because the break's start
  // at 15:00 isn't after it, and 18:00 to 02:00 isn't either. Days given as 5 and 0 leave Sunday
  // empty.
  const week = weekOf(weekOfAnswers({ ...usualWeek, ...answers }))
  expect([week[0], week[6]].map((day) => dayText(day ?? []))).toEqual([monday, sunday])
})

test('a break has to end after it began', () => {
  const isGiven = (breakFrom: string, breakTo: string) =>
    isBreakGiven({ ...usualWeek, hasBreak: true, breakFrom, breakTo })
  expect([isGiven('15:00', '17:00'), isGiven('17:00', '15:00'), isGiven('15:00', '')]).toEqual([
    true,
    false,
    false,
  ])
})

test('a stored week proposes its days and its first hours', () => {
  // Stored times may carry seconds, which the answers cut off: 12:00:00 becomes 12:00.
  const lunch = { opensAt: '12:00:00', closesAt: '15:00:00' }
  const { days, opensAt, closesAt } = answersOfWeek([
    { dayOfWeek: 0, ...lunch },
    { dayOfWeek: 2, ...lunch },
  ])
  expect([days, opensAt, closesAt]).toEqual([[0, 2], '12:00', '15:00'])
})

test.each([
  [{ weekendOpensAt: '' }, []],
  [{ ...otherWeekend, weekendOpensAt: '' }, ['opensAt']],
  [{ days: [], closesAt: '' }, ['days', 'closesAt']],
])('of a week with %o %o is missing', (answers, missing) => {
  // An empty weekend time counts only when the weekend differs, and is then reported as opensAt.
  expect(missingHours({ ...usualWeek, ...answers })).toEqual(missing)
})
