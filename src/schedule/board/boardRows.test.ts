/*
 * Checks who gets a row on the board, and that dropping a shift on somebody else renews just the
 * row it left and the row it came to. The people below cover the cases that boardPeople tells
 * apart: owners with and without reserve, crew inside and outside the schedule.
 */
import { expect, test } from 'vitest'
import { planned, scheduleState, worker } from '../../../tests/rules/schedule'
import { keepUnchanged } from '@/core/keepUnchanged'
import { boardPeople, boardRows, movedShifts } from './boardRows'

const people = [
  worker('olga', { role: 'owner' }),
  worker('jan', { role: 'owner', reserve: true }),
  worker('kasia'),
  worker('basia', { inSchedule: false }),
  worker('ewa', { inSchedule: false }),
]
const days = ['2027-01-05', '2027-01-06'].map((day, place) => ({ day, weekday: place + 1 }))
const names = (list: readonly { userId: string }[]) => list.map(({ userId }) => userId)

// The last number counts the crew whom the schedule leaves out, so it stays 2 even when everybody
// is shown.
test.each([
  ['those who are planned', [], false, ['kasia'], ['jan'], 2],
  ['whoever has a shift', ['ewa', 'olga'], false, ['kasia', 'ewa'], ['olga', 'jan'], 1],
  ['everybody', [], true, ['kasia', 'basia', 'ewa'], ['jan'], 2],
])('the board shows %s', (_, busy, showOutside, crew, reserve, outside) => {
  const shifts = busy.map((userId) => planned(userId, { userId }))
  const shown = boardPeople({ people }, shifts, showOutside)
  expect([names(shown.crew), names(shown.reserve), shown.outside]).toEqual([crew, reserve, outside])
})

test('a shift that is moved has only the two rows drawn anew that it concerns', () => {
  const shifts = [planned('s1', { userId: 'kasia' }), planned('s2', { userId: 'ewa', start: 60 })]
  const state = scheduleState({ days, people, shifts })
  const before = boardRows(state, shifts, people, 'jan')
  const moves = new Map([['s1', { userId: 'ewa', day: '2027-01-05' }]])
  // The clone shares no object with the shifts before, as after a reload, so a row can stay the
  // same one only because keepUnchanged compares contents.
  const reloaded = structuredClone(movedShifts(shifts, moves))
  const after = keepUnchanged(before, boardRows(state, reloaded, people, 'jan'))
  expect(
    names(after.filter((row, place) => row !== before[place]).map((row) => row.person)),
  ).toEqual(['kasia', 'ewa'])
  // Ewa's row is the fifth; s2 stands first there because it starts earlier, though s1 precedes it
  // in the list.
  expect(after[4]?.cells[0]?.shifts.map(({ id }) => id)).toEqual(['s2', 's1'])
  expect(after.filter(({ takesShifts }) => !takesShifts).map(({ id }) => id)).toEqual(['olga'])
})
