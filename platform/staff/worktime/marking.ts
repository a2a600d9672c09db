/*
 * Lets staff who may correct attendance mark a colleague as arrived or gone, or put right one
 * recorded hour. Each exported handler checks that right before anything else, then looks the
 * colleague up in the crew. Departures and corrections start from the stored record or, where
 * there is none, from one built out of the plan. They build a changed copy and hand it to
 * keepRecord as the last step, so a refusal along the way leaves the stored record as it was.
 */
import { timeOfDayMinutes } from '../../../src/core/time/timeOfDay.ts'
import { momentOf } from '../../schedule/shiftClock.ts'
import { Refusal, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf, textOf } from '../../server/inputs.ts'
import { businessDay, venueTime } from '../../venue/clock.ts'
import { arrive, keepRecord, type WorkRecord } from '../attendance.ts'
import { crewOf } from '../crew.ts'
import { plannedHours } from '../expected.ts'
import { askedDay, mayCorrect, recordOn } from './sheet.ts'

/** Before this hour the evening still goes on. */
const dayTurns = 4 * 60
/**
 * Added to a time of day to reach the next morning: 01:30 is 90 minutes, and 90 + 1440 is 01:30 on
 * the day after.
 */
const dayMinutes = 24 * 60

function memberOf({ world, venue }: StaffCall, userId: unknown) {
  // Crew entries without a user never match, and an id that isn't a string equals none, so both
  // end in the 404.
  const person = crewOf(world, venue).find(({ id, user }) => user && id === userId)
  if (!person) throw new Refusal(404, 'ROSTER_NOT_A_MEMBER')
  return person
}

export function checkMayCorrect(call: StaffCall) {
  if (!mayCorrect(call)) throw new Refusal(403, 'FORBIDDEN')
}

/** The record to change; of somebody whom nobody has marked, what was planned. */
function recordToChange({ venue }: StaffCall, userId: string, day: string): WorkRecord {
  const known = recordOn(venue, userId, day)
  if (known) return known
  const { start, end } = plannedHours(venue, userId, day)
  if (start === undefined) throw new Refusal(409, 'WORKTIME_NOT_AT_WORK')
  const inAt = momentOf(venue, day, start).toISOString()
  const record: WorkRecord = { userId, day, inAt, inSource: 'plan', onBreak: false }
  const outAt = end === undefined ? null : momentOf(venue, day, end).toISOString()
  // A shift from 18:00 to 23:00 looked at at 23:20 is filled in with its end; at 20:00 the record
  // stays open.
  const hasLeft = outAt && Date.parse(outAt) <= Date.now()
  return hasLeft ? { ...record, outAt, outSource: 'plan' } : record
}

/** A colleague is here: nobody asks any more where they are. */
export function markArrival(call: StaffCall) {
  checkMayCorrect(call)
  arrive(call.venue, memberOf(call, call.params.userId).id, { inBy: call.user.firstName })
}

/** A colleague leaves now, or left when the shift was to end. */
export function markDeparture(call: StaffCall<{ at?: unknown }>) {
  const { venue, user, params, body } = call
  checkMayCorrect(call)
  const at = choiceOf(body.at, ['now', 'plan'])
  const day = businessDay(venue)
  const { id } = memberOf(call, params.userId)
  const record = recordToChange(call, id, day)
  const { end } = plannedHours(venue, id, day)
  // Infinity lets the present win in Math.min when no end is planned. With an end of 23:00, 'plan'
  // at 23:20 gives 23:00, and at 22:10 gives 22:10.
  const planned = end === undefined ? Infinity : momentOf(venue, day, end).getTime()
  // Nobody has left at an hour that is still to come.
  const left = at === 'plan' ? Math.min(planned, Date.now()) : Date.now()
  const departure = { outSource: at === 'plan' ? 'plan' : 'clock', outBy: user.firstName } as const
  const outAt = new Date(left).toISOString()
  keepRecord(venue, { ...record, ...departure, outAt, onBreak: false })
}

interface CorrectionInput {
  userId?: unknown
  field?: unknown
  /** Only its time of day counts. */
  at?: unknown
  day?: string
}

/** Puts an hour into a business day, which lasts until the next morning. */
export function correctTime(call: StaffCall<CorrectionInput>) {
  const { venue, user, role, body } = call
  checkMayCorrect(call)
  const field = choiceOf(body.field, ['in', 'out'])
  const day = askedDay(call, body.day)
  const record = recordToChange(call, memberOf(call, body.userId).id, day)
  // The lock belongs to one end: an arrival set by the owner doesn't keep others from correcting
  // the departure.
  const isLocked = field === 'in' ? record.inAdjusted?.byOwner : record.outAdjusted?.byOwner
  if (isLocked && role !== 'owner') throw new Refusal(403, 'WORKTIME_SET_BY_OWNER')

  const typed = new Date(textOf(body.at, 'TIME_INVALID'))
  if (Number.isNaN(typed.getTime())) throw new Refusal(400, 'TIME_INVALID')
  const minutes = timeOfDayMinutes(venueTime(venue, typed)) ?? 0
  let moment = momentOf(venue, day, minutes < dayTurns ? minutes + dayMinutes : minutes)
  // A departure can't precede the arrival, so 14:00 after an arrival at 15:00 means 14:00 the next
  // day. An hour before 04:00 already lies there and gets the same moment again, not a second day
  // more.
  const isBeforeArrival = field === 'out' && moment.getTime() <= Date.parse(record.inAt)
  if (isBeforeArrival) moment = momentOf(venue, day, minutes + dayMinutes)

  const at = moment.toISOString()
  const by = { byName: user.firstName, at: new Date().toISOString(), byOwner: role === 'owner' }
  const corrected: WorkRecord =
    field === 'in'
      ? { ...record, inAt: at, inSource: 'clock', inAdjusted: by }
      : { ...record, outAt: at, outSource: 'clock', outAdjusted: by }
  // An open record is measured against the present. Both values are UTC strings of one format, so
  // comparing them as text compares the times.
  const { inAt, outAt = new Date().toISOString() } = corrected
  const isPossible = inAt < outAt && moment.getTime() <= Date.now()
  if (!isPossible) throw new Refusal(400, 'WORKTIME_TIME_IMPOSSIBLE')
  keepRecord(venue, corrected)
}
