/*
 * Turns a month of attendance into two reports by person: the hours that were recorded, with a row
 * for each part of a day, and a summary that sets work beside plan and absences. Both take the
 * month from the query and walk the same crew list. The first uses only the records from
 * periodWork; the second uses its spans and names the presumed days as well.
 */
import { monthRangeOf } from '../../../src/core/time/days.ts'
import { round3 } from '../../../src/core/money.ts'
import type {
  ScheduleTimesheet,
  ScheduleTimesheetPerson,
  TimesheetDay,
  WorktimeTimesheet,
} from '../../../src/roster/attendance/records.ts'
import { partsOf, periodWork, workedParts, workedSpan } from '../../schedule/hours.ts'
import { fullTime, labourFigures, minutesOf } from '../../schedule/labour.ts'
import { plannedTimeOf } from '../../schedule/plannedTime.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { businessDay } from '../../venue/clock.ts'
import { attendanceOf, type WorkRecord } from '../attendance.ts'
import { calledName, crewOfAllTimes, type CrewMember } from '../crew.ts'
import { termsOn } from '../employment.ts'
import { periodAbsences } from './absences.ts'

/**
 * Keeps three decimals: 295 minutes are 4.91666… hours and become 4.917.
 */
export function inHours(minutes: number): number {
  return round3(minutes / 60)
}

/** Whose month, and which one. */
type MonthCall = Pick<StaffCall, 'world' | 'venue' | 'query'>

function askedMonth({ venue, query }: MonthCall): string {
  const month = query.get('month') ?? ''
  // No month, or one not written as four digits, a hyphen and two digits, gives the month of the
  // current business day: '2027-03-24' is cut to '2027-03'.
  return /^\d{4}-\d{2}$/.test(month) ? month : businessDay(venue).slice(0, 7)
}

/** Two shifts of a day stand in two rows: each row's hours are those between its two times. */
function timesheetDays(venue: Venue, record: WorkRecord): TimesheetDay[] {
  return partsOf(record).map((part) => timesheetDay(venue, part))
}

function timesheetDay(venue: Venue, part: WorkRecord): TimesheetDay {
  const { day, inAt, outAt, inSource, outSource, inAdjusted, outAdjusted } = part
  // One corrected end is enough for adjusted, and one end taken from the plan is enough for
  // assumed; an arrival whose source is 'venue' counts as assumed too.
  return {
    day,
    inAt,
    outAt,
    open: !outAt,
    hours: inHours(minutesOf([workedSpan(venue, part)])),
    approved: attendanceOf(venue).approvals.has(day),
    adjusted: !!(inAdjusted ?? outAdjusted),
    assumed: inSource === 'plan' || inSource === 'venue' || outSource === 'plan',
    autoStarted: inSource === 'auto',
  }
}

/** What was recorded in a month, by person. */
export function worktimeTimesheet(call: MonthCall): WorktimeTimesheet {
  const { world, venue } = call
  const month = askedMonth(call)
  const staff = crewOfAllTimes(world, venue).flatMap((person) => {
    const { id: userId, membership } = person
    const { records } = periodWork(venue, userId, monthRangeOf(month))
    if (!records.length) return []
    // Minutes are added up before they are rounded to hours. Three parts of 20 minutes make 1 hour
    // here, while their rows show 0.333 each and would add up to 0.999.
    const minutes = minutesOf(records.flatMap((record) => workedParts(venue, record)))
    // A record that falls into two parts counts once in daysWorked but gives two rows in days.
    return {
      userId,
      name: calledName(person),
      role: membership.role,
      hours: inHours(minutes),
      daysWorked: records.length,
      days: records.flatMap((record) => timesheetDays(venue, record)),
    }
  })
  // Adds the hours already rounded for each person, so the total matches the figures above it; the
  // last rounding removes the noise of floating-point sums.
  return { staff, totals: { hours: round3(staff.reduce((sum, { hours }) => sum + hours, 0)) } }
}

function personFigures(venue: Venue, person: CrewMember, month: string): ScheduleTimesheetPerson {
  const { id: userId, membership } = person
  const range = monthRangeOf(month)
  const { from, to } = range
  // Shifts that aren't published stay out of the plan, both in its minutes and in its days.
  const planned = plannedTimeOf(venue).shifts.filter(
    (shift) => shift.userId === userId && shift.published && from <= shift.day && shift.day <= to,
  )
  const absences = periodAbsences(venue, userId, range)
  const { presumed, spans } = periodWork(venue, userId, range)
  // The terms of employment are those on the last day of the month and apply to all of its work.
  // The Set names a day once even when two of its shifts are presumed.
  return {
    userId,
    name: calledName(person),
    role: membership.role,
    fact: labourFigures(spans, termsOn(membership.employment, to), fullTime(from, to)),
    planMinutes: minutesOf(planned),
    absences: absences.days,
    presumedDays: [...new Set(presumed.map(({ day }) => day))],
    absenceDays: absences.marks.map(({ day, kind }) => ({ day, kind })),
    planDays: planned.map(({ day, start, end }) => ({ day, start, end })),
  }
}

/** The same month as labour law counts it; whoever has nothing in it is left out. */
export function scheduleTimesheet(call: StaffCall): ScheduleTimesheet {
  const { world, venue } = call
  const month = askedMonth(call)
  const people = crewOfAllTimes(world, venue).map((person) => personFigures(venue, person, month))
  return {
    people: people.filter(({ fact, planMinutes, absenceDays }) => {
      // Somebody who was ill all month has no minutes of either kind, and stays in the list
      // through the absence days.
      return fact.minutes > 0 || planMinutes > 0 || absenceDays.length > 0
    }),
  }
}
