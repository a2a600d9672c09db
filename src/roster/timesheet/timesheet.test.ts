/*
 * Joins a small month of recorded attendance with the schedule's figures and checks what is made
 * of it: day rows, summary lines and the CSV text. One person has recorded days, the other is
 * known only from the schedule. The time zone is fixed and the labels are loaded before the shared
 * fixture is built, since clock times and words depend on them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type {
  ScheduleTimesheetPerson,
  TimesheetDay,
  WorktimeTimesheet,
} from '../attendance/records'
import { timesheetCsv } from './timesheetCsv'
import { timesheetDayRows, timesheetPeople } from './timesheetPeople'
import { dayTexts, originText, timesheetSummaryLines } from './timesheetTexts'

vi.stubEnv('TZ', 'Europe/Warsaw')
setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

/**
 * From 17:00 to 23:30 is 6.5 hours. Overrides don't recalculate this, so a case that changes the
 * end has to pass its own hours.
 */
const worked = (day: string, more: Partial<TimesheetDay> = {}): TimesheetDay => ({
  day,
  inAt: `${day}T17:00+01:00`,
  outAt: `${day}T23:30+01:00`,
  open: false,
  hours: 6.5,
  approved: false,
  adjusted: false,
  assumed: false,
  autoStarted: false,
  ...more,
})

/**
 * Everything is zero or empty unless overridden. An override replaces fact as a whole, so a case
 * that changes a few of its fields must spread the default one first.
 */
const figures = (userId: string, more: Partial<ScheduleTimesheetPerson> = {}) => ({
  userId,
  name: userId,
  role: 'waiter' as const,
  fact: {
    minutes: 0,
    targetMinutes: null,
    ot50: 0,
    ot100: 0,
    extra: 0,
    night: 0,
    sunday: 0,
    holiday: 0,
  },
  planMinutes: 0,
  absences: { leave: 0, sick: 0, absent: 0 },
  presumedDays: [],
  absenceDays: [],
  planDays: [],
  ...more,
})

/**
 * The sums follow from the days passed in: 6.5 + 1.25 gives 7.75 hours over 2 days.
 */
const record = (name: string, days: TimesheetDay[]): WorktimeTimesheet['staff'][number] => ({
  userId: name,
  name,
  role: 'waiter',
  hours: days.reduce((sum, { hours }) => sum + hours, 0),
  daysWorked: days.length,
  days,
})

/**
 * The recorded days and the plan days are given latest first, so the tests also cover sorting.
 * Plan times are minutes from midnight and may pass 1440: 1320 to 1800 is 22:00 to 06:00, 8 hours.
 */
const people = timesheetPeople(
  {
    staff: [
      record('=Kasia', [
        worked('2027-01-03', { approved: true, adjusted: true }),
        worked('2027-01-02', { outAt: null, open: true, hours: 1.25 }),
      ]),
    ],
    totals: { hours: 7.75 },
  },
  {
    people: [
      figures('Jan "Młody"', {
        presumedDays: ['2027-01-04'],
        absenceDays: [{ day: '2027-01-02', kind: 'leave' }],
        planDays: [
          { day: '2027-01-04', start: 600, end: 960 },
          { day: '2027-01-03', start: 1320, end: 1800 },
        ],
      }),
      figures('=Kasia', {
        fact: { ...figures('').fact, minutes: 465, targetMinutes: 480, ot50: 120, ot100: 60 },
        planMinutes: 450,
        absences: { leave: 1, sick: 0, absent: 2 },
      }),
    ],
  },
)

test('days stand in their order, with where their hours come from', () => {
  // Empty start, end and hours still leave their spaces, hence the gap before the leave. 4 January
  // is both planned and presumed but appears once, as presumed and without hours.
  const shown = people.map((person) =>
    timesheetDayRows(person).map((row) => {
      const { start, end, hours } = dayTexts(row)
      return [row.day.slice(-2), start, end, hours, originText(row, labels)].join(' ').trim()
    }),
  )
  expect(shown).toEqual([
    ['02 17:00 … 1,25 zaznaczone', '03 17:00 23:30 6,50 poprawione'],
    [
      '02    Urlop',
      '03 22:00 06:00 8,00 z grafiku',
      '04    Przyjęte z grafiku — nikt nie zaznaczył obecności',
    ],
  ])
})

test('a person’s month is summed up in words', () => {
  // Non-breaking spaces are turned into plain ones so that the expected lines can be typed. 465
  // minutes read as 7.75 hours and 450 as 7.50, and the zero sick days give no line.
  const [kasia] = people.map((person) =>
    timesheetSummaryLines(person, labels).map((line) => line.replaceAll('\u00a0', ' ')),
  )
  expect(kasia).toEqual([
    'Przepracowane 7,75 godz.',
    'Wymiar 8 godz.',
    'Plan 7,50 godz.',
    'Nadgodziny 50%: 2 godz., 100%: 1 godz.',
    'Urlop: 1 dzień',
    'Nieobecność: 2 dni',
  ])
})

test('a spreadsheet gets numbers as numbers, and a name is only a name', () => {
  const text = timesheetCsv(people, { monthText: 'styczeń 2027', venueName: 'Demo' }, labels)
  expect(text.startsWith('\uFEFF"Karta czasu pracy · styczeń 2027"\r\n"Demo"\r\n\r\n')).toBe(true)
  const rows = text.split('\r\n')
  // The leading apostrophe keeps a spreadsheet from reading the name as a formula. Three rows are
  // expected: one of sums and one for each of the two days.
  expect(rows.filter((row) => row.startsWith(`"'=Kasia"`))).toEqual([
    `"'=Kasia";"Kelner";"2";"7,75";"7,75";"8,00";"7,50";"2,00";"1,00";"0,00";"0,00";"0,00";"0,00";"1";"0";"2";"0"`,
    `"'=Kasia";"Kelner";"2027-01-02";"17:00";"…";"1,25";"zaznaczone";""`,
    `"'=Kasia";"Kelner";"2027-01-03";"17:00";"23:30";"6,50";"poprawione";"Tak"`,
  ])
  // The text ends without a line break, so the last row is 4 January and the one before it is the
  // night shift of the 3rd.
  expect(rows.at(-2)).toBe(
    `"Jan ""Młody""";"Kelner";"2027-01-03";"22:00";"06:00";"8,00";"z grafiku";""`,
  )
})
