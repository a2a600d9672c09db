/*
 * Builds the attendance sheet of one business day. Each person's row begins with the plan, takes
 * in absence and traces of use, and is then overlaid with the recorded times if there is a record.
 * The rules on who may correct, which record belongs to a day and which day is meant live here
 * too, so that the sheet and the handlers that change records agree on them.
 */
import type { WorkdayRow, WorkdaySheet } from '../../../src/roster/attendance/records.ts'
import { minutesToTimeOfDay } from '../../../src/core/time/timeOfDay.ts'
import { publicationOn, shiftsOn } from '../../schedule/plannedTime.ts'
import { minutesBetween, momentOf } from '../../schedule/shiftClock.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { businessDay, momentAt } from '../../venue/clock.ts'
import { opensAt } from '../../venue/openingHours.ts'
import { holdsKey, workingDayOf } from '../../venue/workingDay.ts'
import { attendanceOf, type Correction, type WorkRecord } from '../attendance.ts'
import { calledName, crewOfAllTimes, type CrewMember } from '../crew.ts'
import { awayOn, isNoShow, plannedHours } from '../expected.ts'
import { minutesLate } from './absences.ts'
import { traceOn } from './traces.ts'

/** While the venue is closed, only whoever could open it sets times right. */
export function mayCorrect({ venue, workplace }: StaffCall): boolean {
  return workingDayOf(venue).open || holdsKey(workplace)
}

export function recordOn(venue: Venue, userId: string, day: string): WorkRecord | undefined {
  return attendanceOf(venue).records.find((one) => one.userId === userId && one.day === day)
}

/**
 * Null means there is nothing to compare, as when no end was planned or nobody has left; 0 means
 * exactly on time.
 */
function minutesAfter(moment: string | undefined, planned: Date | undefined): number | null {
  return moment && planned ? minutesBetween(planned, moment) : null
}

/**
 * Leaves out byOwner, which the row carries separately as inLocked and outLocked.
 */
function shownCorrection({ byName, at }: Correction) {
  return { byName, at }
}

/** When the person came and left, beside when they were to. */
function recordedTimes(venue: Venue, record: WorkRecord, plannedOut?: Date): Partial<WorkdayRow> {
  const { inAt, outAt, inSource, outSource, inBy, outBy, inAdjusted, outAdjusted } = record
  return {
    inAt,
    // Of somebody who is still here the plan tells when they will leave.
    outAt: outAt ?? plannedOut?.toISOString() ?? null,
    inSource,
    outSource: outAt ? (outSource ?? 'clock') : 'plan',
    inBy,
    outBy,
    lateMin: minutesLate(venue, record),
    outDiffMin: minutesAfter(outAt, plannedOut),
    open: !outAt,
    inAdj: inAdjusted && shownCorrection(inAdjusted),
    outAdj: outAdjusted && shownCorrection(outAdjusted),
    inLocked: inAdjusted?.byOwner ?? false,
    outLocked: outAdjusted?.byOwner ?? false,
  }
}

function row(venue: Venue, person: CrewMember, day: string): WorkdayRow[] {
  const { id: userId } = person
  const record = recordOn(venue, userId, day)
  const absence = awayOn(venue, userId, day)
  const { start, end } = plannedHours(venue, userId, day)
  // An empty list makes the person vanish from the sheet in flatMap. An absence alone is enough to
  // keep the row.
  if (!record && !absence && start === undefined) return []
  // Compared with undefined and not by truth, because a start at midnight is 0 minutes and must
  // still count.
  const [plannedIn, plannedOut] = [start, end].map((minutes) =>
    minutes === undefined ? undefined : momentOf(venue, day, minutes),
  )
  const { firstAt, lastAt } = traceOn(venue, userId, day) ?? {}
  // Splits two judgements: a past day without a record is assumed to have gone as planned, while a
  // no-show is looked for only on the current day, since isNoShow isn't told which day is meant.
  const isPast = day < businessDay(venue)
  // The recorded times must stay last in the object, as they replace the planned inAt, outAt,
  // sources and open. With a shift from 18:00 and an arrival at 18:31, plannedIn still says 18:00
  // while inAt says 18:31. Of several shifts on the day, shiftId names the first.
  return [
    {
      userId,
      userName: calledName(person),
      shiftId: record && shiftsOn(venue, userId, day)[0]?.id,
      assumed: !record && isPast,
      plannedIn: start === undefined ? '' : minutesToTimeOfDay(start),
      plannedOut: end === undefined ? '' : minutesToTimeOfDay(end),
      inAt: plannedIn?.toISOString(),
      outAt: plannedOut?.toISOString(),
      inSource: 'plan',
      outSource: 'plan',
      noShow: !isPast && isNoShow(venue, userId),
      absence,
      offSchedule: record !== undefined && start === undefined,
      open: false,
      traceFirstAt: firstAt,
      traceLastAt: lastAt,
      ...(record && recordedTimes(venue, record, plannedOut)),
    },
  ]
}

/** A day that hasn't come yet on the venue's own clock is today. */
export function askedDay({ venue, query }: StaffCall, day = query.get('day')): string {
  const today = businessDay(venue)
  // A missing or empty day also becomes today. An explicit argument goes before the query, which
  // is read only when the argument is undefined.
  return day && day < today ? day : today
}

export function workdaySheet(call: StaffCall, day = askedDay(call)): WorkdaySheet {
  const { world, venue } = call
  // Approval belongs to the whole day, not to a person, so one entry covers all rows.
  const approval = attendanceOf(venue).approvals.get(day)
  const opening = opensAt(venue, day)
  return {
    businessDay: day,
    canEdit: mayCorrect(call),
    fromSchedule: publicationOn(venue, day) !== undefined,
    approvedAt: approval?.at ?? null,
    approvedByName: approval?.byName,
    plannedOpenAt: opening && momentAt(venue, day, opening).toISOString(),
    rows: crewOfAllTimes(world, venue).flatMap((person) => row(venue, person, day)),
  }
}
