/*
 * Pins who is proposed first as a substitute and how the person who had a shift before is found.
 * Both functions work on plain records, so nothing has to be set up.
 */
import { expect, test } from 'vitest'
import { planned } from '../../../tests/rules/schedule'
import { firstAsked, formerPerson } from './candidates'

// a and c would need additional time and drop out; of b, d, e and f the limit of three cuts the
// last. With a alone nobody is left, and the list is empty.
test('those are asked at first who need no extra hours, three at most', () => {
  const extras = { a: { overtimeMinutes: 60 }, b: {}, c: { extraMinutes: 30 }, d: {}, e: {}, f: {} }
  const candidates = Object.entries(extras).map(([userId, extra]) => ({
    userId,
    name: userId,
    monthMinutes: 0,
    ...extra,
  }))
  expect(firstAsked(candidates)).toEqual(['b', 'd', 'e'])
  expect(firstAsked(candidates.slice(0, 1))).toEqual([])
})

const shift = planned('s1', { formerName: 'Piotr' })
const absence = { id: 'a1', userId: 'piotr', reason: 'sick' as const, reportedAt: '', freed: [] }

// The absence covers 4 to 6 January, so a shift on the 7th is no longer due to it. Without
// absentUserId the same absence doesn't count either. The list of people is empty, so the name
// comes from formerName.
test.each([
  ['nobody had it', { formerName: null }, null],
  ['it was freed', {}, { name: 'Piotr', isAbsent: false }],
  ['an absence freed it', { absentUserId: 'piotr' }, { name: 'Piotr', isAbsent: true }],
  ['the absence is over', { absentUserId: 'piotr', day: '2027-01-07' }, { isAbsent: false }],
])('a shift without a person when %s', (_, more, former) => {
  const absences = [{ ...absence, fromDay: '2027-01-04', toDay: '2027-01-06' }]
  const found = formerPerson({ ...shift, ...more }, [], absences)
  if (former) expect(found).toMatchObject(former)
  else expect(found).toBeNull()
})
