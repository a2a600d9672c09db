/*
 * Checks the printed schedule as data, without a printer or a page. `printed` builds a small state
 * of one day, runs it through the same row builders as the board and hands the result to
 * `scheduleDocument`. The tests then compare week with month, and the status line for different
 * publications.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { planned, scheduleState, worker } from '../../../tests/rules/schedule'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { boardPeople, boardRows, openCells } from '../board/boardRows'
import { periodOf } from '../period/schedulePeriod'
import type { SchedulePerson, ScheduleState } from '../records'
import { scheduleDocument } from './scheduleDocument'

vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
// The store has to be active and the labels loaded before a test calls `printed`, which reads the
// labels at once.
setActivePinia(createPinia())
await loadPolishLabels()

const kitchen = { role: 'kitchen', skills: ['kitchen'] } satisfies Partial<SchedulePerson>
const people = [
  worker('piotr', { ...kitchen, name: 'Piotr' }),
  worker('ewa', { ...kitchen, inSchedule: false }),
]
/**
 * Minutes from midnight: 510 is 08:30 and 1005 is 16:45.
 */
const monday = { day: '2027-01-04', start: 510, end: 1005 }

/**
 * Piotr has the first shift and nobody the second, which so fills the open row. His 2310 of 2400
 * minutes give "38,5 / 40 h". Whatever is in `more` replaces a whole field, not parts of it.
 */
function printed(length: 'week' | 'month', more: Partial<ScheduleState> = {}) {
  const state = scheduleState({
    days: [{ day: '2027-01-04', weekday: 0 }],
    people,
    shifts: [
      planned('s1', { ...monday, userId: 'piotr', also: ['courier'] }),
      planned('s2', { ...monday, started: true }),
    ],
    marks: [{ userId: 'piotr', day: '2027-01-04', kind: 'leave' }],
    pay: [{ userId: 'piotr', minutes: 2310, targetMinutes: 2400, ot50: 0, ot100: 0, extra: 0 }],
    ...more,
  })
  const { crew } = boardPeople(state, state.shifts, false)
  return scheduleDocument(useLabels(), {
    state,
    period: periodOf(length, '2027-01-04'),
    isMonth: length === 'month',
    venueName: 'Demo',
    rows: boardRows(state, state.shifts, crew, null),
    openCells: openCells(state, state.shifts),
  })
}

test('a week prints whole hours and functions, and shifts that nobody took', () => {
  const { rows, open, legend, title } = printed('week')
  expect(title).toBe('Grafik pracy — Demo')
  expect(rows).toHaveLength(1)
  expect(rows[0]).toMatchObject({
    name: 'Piotr',
    hours: '38,5 / 40 h',
    cells: [
      [
        { text: 'Urlop', mark: true },
        { text: '08:30–16:45', small: 'Kuchnia + Kurier' },
      ],
    ],
  })
  expect(open?.cells[0]).toHaveLength(1)
  expect(legend).toBeUndefined()
})

test('a month has room for the beginnings of the functions only, and says what they mean', () => {
  // Without the leave the cell holds the shift alone. "Kuchnia" and "Kurier" share "Ku", so three
  // letters are the fewest that tell them apart.
  const { rows, legend } = printed('month', { marks: [] })
  expect(rows[0]?.cells).toEqual([[{ text: '8:30\n–16', small: 'Kuc+Kur' }]])
  expect(legend).toBe('Funkcje: Kuc — Kuchnia · Kur — Kurier')
})

// The first two cases have the same shift and differ only in the publications: without one, even a
// published shift is printed as a draft.
test.each([
  ['a draft', [], {}, 'Szkic — grafik nie jest jeszcze opublikowany', true],
  ['what the crew knows', ['2027-01-04'], {}, /^Opublikowano 2 sty$/, false],
  [
    'what has changed since',
    ['2027-01-04'],
    { changedAfterPublish: true },
    /nie jest jeszcze/,
    true,
  ],
])('the paper says that it is %s', (_, published, more, status, warns) => {
  // One day is enough to cover the period, as the state has only that day; so no list of published
  // days joins the status.
  const publications = published.map((day) => {
    return { fromDay: day, toDay: day, publishedAt: '2027-01-02T12:00:00Z' }
  })
  const document = printed('week', { publications, shifts: [planned('s1', more)] })
  expect(document.status).toMatch(status)
  expect(document.statusWarn).toBe(warns)
})
