/*
 * Adds, lists and drops leaves, which are stored only as one mark for each day and joined into
 * spans when they are read. Adding one checks the dates first, then marks each day, which frees
 * its shifts, and then settles the questions about those shifts. Each call answers with the leaves
 * that remain, read afresh from the marks.
 */
import { daysBetween } from '../../src/core/time/days.ts'
import type { LeaveSpan } from '../../src/staff/records.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { settleQuestions } from './answering.ts'
import { isWorkingDay } from './holidays.ts'
import { isCalendarDay } from './inputs.ts'
import { markDay } from './marks.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { findMember } from '../staff/administration.ts'
import { daysOf } from './scheduleState.ts'
import { findShift } from './shifts.ts'

/**
 * Compared with the distance between the two dates, so a leave may have 366 days with both ends
 * counted.
 */
const longestLeave = 366

/** A person's leaves that aren't over yet: days in a row that are marked so. */
function leavesOf(venue: Venue, userId: string): LeaveSpan[] {
  const days = plannedTimeOf(venue)
    .marks.filter((mark) => mark.userId === userId && mark.kind === 'leave')
    .map(({ day }) => day)
    .sort()
  // Days must be sorted here, as each is compared only with the end of the last span. A Friday and
  // the Saturday after it become one span with one working day.
  const spans = days.reduce<LeaveSpan[]>((found, day) => {
    const last = found.at(-1)
    const counted = isWorkingDay(day) ? 1 : 0
    if (!last || dayLater(last.to, 1) !== day)
      return [...found, { from: day, to: day, days: counted }]
    return [...found.slice(0, -1), { ...last, to: day, days: last.days + counted }]
  }, [])
  // Filtered only after joining, so a leave that is under way keeps its past days and their count.
  return spans.filter(({ to }) => to >= businessDay(venue))
}

function checkedLeave(from: unknown, to: unknown) {
  // Both must be days before they are compared; the order of their text is then the order of time.
  if (!isCalendarDay(from) || !isCalendarDay(to) || to < from) {
    throw new Refusal(400, 'SCHEDULE_LEAVE_BAD_DATES')
  }
  if (daysBetween(from, to) >= longestLeave) throw new Refusal(400, 'SCHEDULE_LEAVE_TOO_LONG')
  return { from, to }
}

export function plannedLeave(call: StaffCall): LeaveSpan[] {
  return leavesOf(call.venue, findMember(call).id)
}

/** Somebody is on leave, and their shifts of these days go to others. */
export function addLeave(call: StaffCall<{ from?: unknown; to?: unknown }>) {
  const { venue, body } = call
  const person = findMember(call)
  const leave = checkedLeave(body.from, body.to)
  if (leave.from < businessDay(venue)) throw new Refusal(400, 'SCHEDULE_LEAVE_PAST')
  // Goes day by day, so the first id belongs to the earliest day on which a shift was freed.
  const freedIds = daysOf(leave).flatMap((day) => markDay(venue, person, { day, kind: 'leave' }))
  for (const id of freedIds) settleQuestions(call, id)
  // A leave from today on may also change today's attendance, through markDay.
  if (leave.from === businessDay(venue)) call.publish('roster.changed')
  const [first] = freedIds
  return {
    leaves: leavesOf(venue, person.id),
    freed: freedIds.length,
    freedIds,
    firstDay: first ? findShift(venue, first).day : null,
  }
}

export function dropLeave(call: StaffCall) {
  const { venue, query } = call
  const { id } = findMember(call)
  const { from, to } = checkedLeave(query.get('from'), query.get('to'))
  const planned = plannedTimeOf(venue)
  // Only leave marks within these dates go, so a longer leave can be shortened or split in two.
  // Shifts that it freed aren't given back.
  planned.marks = planned.marks.filter(
    ({ userId, day, kind }) => userId !== id || kind !== 'leave' || day < from || day > to,
  )
  return { leaves: leavesOf(venue, id) }
}
