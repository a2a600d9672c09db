/*
 * Builds complete schedule records from defaults, over which the fields that a test passes are
 * spread last and so win. Each call makes its default arrays and objects anew, so changing them in
 * one record leaves the others alone.
 */
import type { SchedulePerson, ScheduleState, Shift } from '../../src/schedule/records'

/** Records of a schedule in which nothing is special but what a test says. */
export function planned(id: string, more: Partial<Shift> = {}): Shift {
  return {
    id,
    day: '2027-01-05',
    skill: 'kitchen',
    start: 480,
    end: 960,
    published: true,
    ...more,
  }
}

export function worker(userId: string, more: Partial<SchedulePerson> = {}): SchedulePerson {
  return {
    userId,
    name: userId,
    role: 'waiter',
    skills: ['waiter'],
    inSchedule: true,
    contract: 'uop',
    weekly: [],
    ...more,
  }
}

export function scheduleState(more: Partial<ScheduleState> = {}): ScheduleState {
  // The spread is shallow: a given `now` or `acks` replaces the whole default object, so it must
  // be complete.
  return {
    today: '2027-01-02',
    now: { day: '2027-01-02', min: 0 },
    days: [],
    people: [],
    shifts: [],
    marks: [],
    facts: [],
    warnings: [],
    pay: [],
    coverage: [],
    demand: [],
    publications: [],
    absences: [],
    offers: [],
    acks: { userIds: [] },
    approvals: [],
    ...more,
  }
}
