/*
 * Pins the way from a stored shift to the form and back: clock strings to minutes, the extra
 * functions, the fields worth saving, and the defaults of a new shift.
 */
import { expect, test } from 'vitest'
import type { ShiftInput } from '../records'
import { changedFields, newShift, shiftForm, shiftInput, shiftTimes } from './shiftForm'

// 06:00 is minute 360, not after 1320, so a day is added: 360 + 1440 = 1800. Equal times make a
// full day, 480 to 1920, and an end at midnight becomes 1440.
test.each([
  ['22:00', '06:00', 1320, 1800],
  ['08:00', '08:00', 480, 1920],
  ['06:00', '22:00', 360, 1320],
  ['16:00', '00:00', 960, 1440],
])('a shift from %s to %s is one from minute %s to %s', (start, end, from, to) => {
  expect(shiftTimes({ start, end })).toEqual({ start: from, end: to })
})

const stored: ShiftInput = {
  day: '2027-01-05',
  skill: 'bar',
  also: ['kitchen', 'waiter'],
  start: 1320,
  end: 1560,
  userId: null,
}

// The stored end, 1560, shows as 02:00 in the form and must come back as 1560, or an untouched
// shift would seem changed. 03:00 is 180 + 1440 = 1620.
test('a shift that nobody changed has nothing to save; else only what was changed', () => {
  const form = shiftForm(stored)
  expect(changedFields(shiftInput(form, stored.day), stored)).toEqual({})
  expect(changedFields(shiftInput({ ...form, end: '03:00' }, stored.day), stored)).toEqual({
    end: 1620,
  })
})

test('a function that becomes the main one is no extra any more', () => {
  const form = { ...shiftForm(stored), skill: 'waiter' as const }
  expect(shiftInput(form, stored.day)).toMatchObject({ skill: 'waiter', also: ['kitchen'] })
})

// The day is a Tuesday, weekday 1 counted from Monday as 0, so the second row applies. Nobody is
// chosen, so the function falls back to waiter, whose demand is planned under crew.
test('a new shift begins with the hours for which people are needed that day', () => {
  const demand = [
    { weekday: 0, skill: 'crew' as const, start: 600, end: 1080, count: 2 },
    { weekday: 1, skill: 'crew' as const, start: 900, end: 1380, count: 3 },
  ]
  const place = { userId: null, day: '2027-01-05' }
  expect(newShift({ people: [], demand }, place)).toMatchObject({ skill: 'waiter', start: 900 })
  expect(newShift({ people: [], demand: [] }, place)).toMatchObject({ start: 480, end: 960 })
})
