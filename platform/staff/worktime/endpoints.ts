/*
 * Serves working time: a person's own hours, who is working now, and the day's sheet on which
 * managers mark, correct and approve. Marking and correcting change the attendance first, then
 * publish events, and answer with a sheet read after the change. Own hours and active workers are
 * computed from the same attendance records, through workedParts and minutesOf, so that they count
 * time alike.
 */
import { minutesToTimeOfDay } from '../../../src/core/time/timeOfDay.ts'
import type { WorktimeMe } from '../../../src/me/records.ts'
import type { ActiveWorker } from '../../../src/roster/attendance/records.ts'
import { workedParts } from '../../schedule/hours.ts'
import { minutesOf } from '../../schedule/labour.ts'
import { staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'
import { attendanceOf, runningWork } from '../attendance.ts'
import { plannedHours } from '../expected.ts'
import { rosterMembers, workOf } from '../roster.ts'
import { askAboutLate } from '../lateness.ts'
import { checkMayCorrect, correctTime, markArrival, markDeparture } from './marking.ts'
import { askedDay, recordOn, workdaySheet } from './sheet.ts'
import { inHours, scheduleTimesheet, worktimeTimesheet } from './timesheets.ts'

/** Everybody hears that somebody came or left, and the whole day is the answer. */
function marked<Body>(path: string, mark: (call: StaffCall<Body>) => void): Endpoint {
  return management<Body>('POST', path, (call) => {
    // If the mark is refused, nothing after it runs and nobody is told. It has to precede
    // askAboutLate, which withdraws the question about somebody who has now come.
    mark(call)
    askAboutLate(call)
    call.publish('roster.changed')
    call.publish('presence.changed')
    return workdaySheet(call)
  })
}

function ownWorktime({ venue, user }: StaffCall): WorktimeMe {
  const today = businessDay(venue)
  const hoursSince = (day: string) => {
    // There is no upper limit: from the given day on, whatever is recorded counts.
    const own = attendanceOf(venue).records.filter(
      (record) => record.userId === user.id && record.day >= day,
    )
    return inHours(minutesOf(own.flatMap((record) => workedParts(venue, record))))
  }
  const { start, end } = plannedHours(venue, user.id, today)
  const work = runningWork(venue, user.id)
  // Whoever has been here needn't be told that they are expected.
  const isExpected = start !== undefined && !recordOn(venue, user.id, today)
  return {
    clockedIn: work !== undefined,
    since: work?.inAt ?? null,
    planned: isExpected
      ? {
          start: minutesToTimeOfDay(start),
          end: end === undefined ? '' : minutesToTimeOfDay(end),
        }
      : null,
    todayHours: hoursSince(today),
    weekHours: hoursSince(dayLater(today, -6)),
  }
}

function activeWorkers({ world, venue }: StaffCall): ActiveWorker[] {
  // An empty list drops a member without running work, so filtering and mapping happen in one
  // pass.
  return rosterMembers(world, venue).flatMap((member) => {
    const work = runningWork(venue, member.userId)
    if (!work) return []
    const { userId, firstName: userName } = member
    const minutes = minutesOf(workedParts(venue, work))
    return { userId, userName, role: workOf(member), since: work.inAt, minutes }
  })
}

export const worktimeEndpoints: Endpoint[] = [
  staff('GET', '/worktime/me', ownWorktime),
  management('GET', '/worktime/active', activeWorkers),

  management('GET', '/worktime/day', (call) => workdaySheet(call)),
  marked('/worktime/arrived/:userId', markArrival),
  marked('/worktime/left/:userId', markDeparture),

  management<{ day?: string }>('POST', '/worktime/adjust', (call) => {
    // Runs first, so that a refused correction publishes nothing.
    correctTime(call)
    call.publish('roster.changed')
    // Hours were corrected, and whoever has an end has left.
    call.publish('presence.changed')
    // The answer shows the day that was corrected, which may be a past one, whereas marking
    // answers with the sheet's default day.
    return workdaySheet(call, askedDay(call, call.body.day))
  }),

  management<{ day?: string }>('POST', '/worktime/day/approve', (call) => {
    // Whoever may not correct hours may not approve them either; the check precedes the change.
    checkMayCorrect(call)
    const { venue, user, body } = call
    const day = askedDay(call, body.day)
    const approval = { byName: user.firstName, at: new Date().toISOString() }
    // One approval is kept for a day, so approving again replaces the name and the time.
    attendanceOf(venue).approvals.set(day, approval)
    return workdaySheet(call, day)
  }),

  management('GET', '/worktime/timesheet', worktimeTimesheet),
  management('GET', '/schedule/timesheet', scheduleTimesheet),
]
