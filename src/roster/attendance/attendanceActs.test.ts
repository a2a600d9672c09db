/*
 * Checks the rules for marking people against one fixed moment and one time zone. Rows are built
 * from a planned evening and changed per case, then given to correctedMoment or to the three
 * permission functions together, so that a case shows which acts are offered side by side.
 */
import { expect, test, vi } from 'vitest'
import { correctedMoment, mayArrive, mayLeave, mayLeaveAsPlanned } from './attendanceActs'
import type { WorkdayRow } from './records'

// correctedMoment reads times without an offset, so the expected moments hold in this zone alone.
vi.stubEnv('TZ', 'Europe/Warsaw')
/**
 * Stands in for a missing arrival, and divides planned moments into passed and still to come.
 */
const now = Date.parse('2027-01-02T18:05+01:00')

const row = (more: Partial<WorkdayRow> = {}): WorkdayRow => ({
  userId: 'kasia',
  userName: 'Kasia',
  plannedIn: '17:00',
  plannedOut: '23:00',
  inSource: 'plan',
  ...more,
})

test.each([
  ['2027-01-02T17:00+01:00', 'in', '16:45', '2027-01-02T16:45+01:00'],
  ['2027-01-02T17:00+01:00', 'out', '23:10', '2027-01-02T23:10+01:00'],
  ['2027-01-02T17:00+01:00', 'out', '01:30', '2027-01-03T01:30+01:00'],
  ['2027-01-02T17:00+01:00', 'out', '17:00', '2027-01-03T17:00+01:00'],
  // The clocks change in the night after this evening, forward and back.
  ['2027-03-27T17:00+01:00', 'out', '04:00', '2027-03-28T04:00+02:00'],
  ['2027-10-30T17:00+02:00', 'out', '04:00', '2027-10-31T04:00+01:00'],
  [undefined, 'out', '18:30', '2027-01-02T18:30+01:00'],
] as const)('arrived %s: "%s" at %s means %s', (inAt, field, time, expected) => {
  const moment = correctedMoment(row({ inAt }), field, time, now)
  // Both sides are turned into UTC, so that different offsets for one moment compare equal.
  expect(moment.toISOString()).toBe(new Date(expected).toISOString())
})

/**
 * At 18:05 the arrival has passed and the end hasn't; the last case moves the end to 18:00, which
 * allows leaving as planned.
 */
const planned = { inAt: '2027-01-02T17:00+01:00', outAt: '2027-01-02T23:00+01:00' }
test.each<[string, Partial<WorkdayRow>, boolean, boolean, boolean]>([
  ['should be here', { ...planned, outSource: 'plan' }, true, true, false],
  ['is to come later', { inAt: '2027-01-02T19:00+01:00' }, true, false, false],
  ['is here', { ...planned, shiftId: 's1', open: true, outSource: 'plan' }, false, true, false],
  ['has left', { ...planned, shiftId: 's1', outSource: 'clock' }, false, false, false],
  [
    'should have left',
    { ...planned, outAt: '2027-01-02T18:00+01:00', open: true, outSource: 'plan' },
    false,
    true,
    true,
  ],
])('what can be said of somebody who %s', (_, more, arrive, leave, asPlanned) => {
  const one = row(more)
  expect([mayArrive(one), mayLeave(one, now), mayLeaveAsPlanned(one, now)]).toEqual([
    arrive,
    leave,
    asPlanned,
  ])
})
