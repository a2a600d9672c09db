/*
 * Checks who may get a shift and when, as Olga, an owner, drags it to 2 January. The cases vary
 * the clock, the taker and the shift.
 */
import { expect, test } from 'vitest'
import { planned, worker } from '../../../tests/rules/schedule'
import { dropRefusal } from './dropRules'

/**
 * Both owners are in the reserve, so what sets them apart is who is dragging.
 */
const people = [
  worker('kasia'),
  worker('olga', { role: 'owner', reserve: true }),
  worker('jan', { role: 'owner', reserve: true }),
]
/**
 * From 22:00 to 02:00; the start alone decides whether it is past.
 */
const evening = planned('s1', { start: 1320, end: 1560 })

// One minute ahead is enough, none is not. The shift that runs is refused by its flag, though the
// new place is still a day ahead.
test.each([
  ['an evening shift still ahead', '2027-01-02', 1319, 'kasia', {}, undefined],
  ['one that begins this minute', '2027-01-02', 1320, 'kasia', {}, 'SCHED_DROP_PAST'],
  ['one of tomorrow, after midnight', '2027-01-03', 10, null, {}, 'SCHED_DROP_PAST'],
  ['one that runs', '2027-01-01', 0, 'kasia', { started: true }, 'SCHED_DROP_PAST'],
  ['an open one to the owner who drags it', '2027-01-01', 0, 'olga', {}, undefined],
  ['an open one to another owner', '2027-01-01', 0, 'jan', {}, 'SCHED_DROP_OWNER'],
  ['a colleague’s to oneself', '2027-01-01', 0, 'olga', { userId: 'kasia' }, 'SCHED_DROP_OWNER'],
  ['an own one to another day', '2027-01-01', 0, 'olga', { userId: 'olga' }, undefined],
])('%s', (_, today, min, userId, more, refusal) => {
  const state = { now: { day: today, min }, people }
  const place = { userId, day: '2027-01-02' }
  expect(dropRefusal(state, { ...evening, ...more }, place, 'olga')).toBe(refusal)
})
