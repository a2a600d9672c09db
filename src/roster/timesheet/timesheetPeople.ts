/*
 * Joins two answers about a month, the recorded hours and the schedule's figures, into one entry
 * per userId, then spreads an entry into dated rows. The optional `record` and `figures` tell
 * which answer knew the person, and the rows are chosen by that.
 */
import type { VenueRole } from '@/core/session/roles'
import type { ScheduleMarkKind, ShiftSpan } from '@/schedule/records'
import type {
  ScheduleTimesheet,
  ScheduleTimesheetPerson,
  TimesheetDay,
  WorktimeTimesheet,
} from '../attendance/records'

/** Somebody's month: what was recorded, and what labour law makes of it. */
export interface TimesheetPerson {
  userId: string
  name: string
  role: VenueRole
  record?: WorktimeTimesheet['staff'][number]
  figures?: ScheduleTimesheetPerson
}

export type TimesheetRow =
  | { kind: 'shift'; day: string; shift: TimesheetDay }
  | { kind: 'away'; day: string; mark: ScheduleMarkKind }
  | { kind: 'presumed'; day: string }
  | { kind: 'plan'; day: string; span: ShiftSpan }

/** Those who have worked, then those who are only planned. */
export function timesheetPeople(
  { staff }: WorktimeTimesheet,
  schedule: ScheduleTimesheet | undefined,
): TimesheetPerson[] {
  // Without a schedule the staff are still listed, with `figures` undefined.
  const planned = schedule?.people ?? []
  const worked = new Set(staff.map(({ userId }) => userId))
  return [
    ...staff.map((record) => {
      const { userId, name, role } = record
      const figures = planned.find((person) => person.userId === userId)
      return { userId, name, role, record, figures }
    }),
    ...planned
      .filter(({ userId }) => !worked.has(userId))
      .map((figures) => {
        const { userId, name, role } = figures
        return { userId, name, role, figures }
      }),
  ]
}

/** A person's days in their order. Whoever has no record yet is shown by the plan. */
export function timesheetDayRows({ record, figures }: TimesheetPerson): TimesheetRow[] {
  const { absenceDays = [], presumedDays = [], planDays = [] } = figures ?? {}
  // A record, even one with no days, drops the whole plan. A presumed day drops the planned one,
  // so that date isn't shown twice.
  const planned = record ? [] : planDays.filter(({ day }) => !presumedDays.includes(day))
  const rows: TimesheetRow[] = [
    ...(record?.days ?? []).map((shift) => ({ kind: 'shift', day: shift.day, shift }) as const),
    ...absenceDays.map(({ day, kind: mark }) => ({ kind: 'away', day, mark }) as const),
    ...presumedDays.map((day) => ({ kind: 'presumed', day }) as const),
    ...planned.map(({ day, ...span }) => ({ kind: 'plan', day, span }) as const),
  ]
  // ISO days sort correctly as plain strings. The sort is stable, so on the same day a shift stays
  // before an absence, and that before a presumed day.
  return rows.sort((a, b) => (a.day < b.day ? -1 : a.day > b.day ? 1 : 0))
}
