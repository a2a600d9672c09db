/*
 * Carries out what managers and owners do to the plan: adding, changing and dropping shifts,
 * marking days, stepping in from the reserve, and setting who is planned with which skills. Input
 * is read into typed fields, checked against the hours, the clock and the person, and then stored.
 * A shift that is changed, dropped or freed also has its open questions settled, since colleagues
 * would otherwise answer about a shift that is no longer as it was. Refusals are thrown before the
 * first write.
 */
import { scheduleMarks, scheduleSkills, type ShiftInput } from '../../src/schedule/records.ts'
import { preferencesOf } from '../account/preferences.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import { nextEdit } from '../server/staleEdit.ts'
import { newId } from '../server/world.ts'
import { plannable, type CrewMember } from '../staff/crew.ts'
import { businessDay } from '../venue/clock.ts'
import { settleQuestions } from './answering.ts'
import { dayOf, skillsOf } from './inputs.ts'
import { markDay } from './marks.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { dayMinutes, hasBegun, venueNow } from './shiftClock.ts'
import { findShift, freeShifts, keepShift } from './shifts.ts'

const longestShift = 16 * 60

/**
 * The one way to a person from an id in the request. It searches those who can be planned, so
 * anybody else ends in a 404.
 */
function findPerson({ world, venue }: Pick<StaffCall, 'world' | 'venue'>, id: unknown): CrewMember {
  const person = plannable(world, venue).find((one) => one.id === id)
  if (!person) throw new Refusal(404, 'SCHEDULE_NOT_A_MEMBER')
  return person
}

/**
 * The result is partial: changeShift lays it over the stored shift, while addShift insists on the
 * fields it can't do without.
 */
function shiftFields(body: unknown): Partial<ShiftInput> {
  return readFields<ShiftInput>(body, {
    day: dayOf,
    skill: (value) => choiceOf(value, scheduleSkills, 'SCHEDULE_BAD_INPUT'),
    also: skillsOf,
    start: (value) => numberOf(value, 0, dayMinutes - 1),
    // The end has no upper limit here because it counts on past midnight: 20:00 to 02:00 is 1200
    // to 1560. checkShift limits the length.
    end: (value) => numberOf(value, 0),
    // Anything but a non-empty string means that the shift is open.
    userId: (value) => (typeof value === 'string' && value ? value : null),
  })
}

/** Refuses what nobody may plan; labour law only warns. */
function checkShift({ venue }: StaffCall, shift: StoredShift) {
  const { start, end } = shift
  // Exactly 16 hours still pass: 480 to 1440 is accepted, 480 to 1441 refused.
  if (end <= start || end - start > longestShift) throw new Refusal(400, 'SCHEDULE_BAD_HOURS')
  if (hasBegun(shift, venueNow(venue))) throw new Refusal(409, 'SCHEDULE_PAST_LOCKED')
}

/** Owners enter only themselves, and only where somebody is missing. */
function checkPerson(call: StaffCall, userId: string, before?: StoredShift) {
  // Looking the person up comes first, so a stranger is refused whatever their role. Members who
  // aren't owners need no further check.
  const { id, user, membership } = findPerson(call, userId)
  if (membership.role !== 'owner') return
  // Without an earlier shift this is false, so a new shift can't be created with an owner on it.
  // It has to be open first and then taken by that owner.
  const isOwnStep = id === call.user.id && before && !before.userId
  if (!isOwnStep) throw new Refusal(403, 'SCHEDULE_RESERVE_SELF')
  if (!user || !preferencesOf(user).scheduleReserve) throw new Refusal(403, 'SCHEDULE_NOT_RESERVE')
}

export function addShift(call: StaffCall) {
  const { day, skill, start, end, also = [], userId = null } = shiftFields(call.body)
  // The times are compared with undefined because 0 is a valid start, midnight.
  if (!day || !skill || start === undefined || end === undefined) {
    throw new Refusal(400, 'SCHEDULE_BAD_INPUT')
  }
  // A new shift begins as a draft, which the staff's own schedule doesn't show.
  const shift = { id: newId(), day, skill, also, start, end, userId, published: false }
  checkShift(call, shift)
  if (userId) checkPerson(call, userId)
  keepShift(call.venue, shift)
}

/** A shift that hasn't begun: what has happened isn't corrected here. */
function shiftAhead({ venue, params }: StaffCall): StoredShift {
  const shift = findShift(venue, params.id)
  if (hasBegun(shift, venueNow(venue))) throw new Refusal(409, 'SCHEDULE_PAST_LOCKED')
  return shift
}

export function changeShift(call: StaffCall) {
  const { world, venue, body } = call
  const before = shiftAhead(call)
  const changed = { ...before, ...shiftFields(body) }
  // shiftAhead has looked at the old hours, this looks at the new ones. Together they keep a begun
  // shift from being moved and a coming one from being moved into the past.
  checkShift(call, changed)
  const { userId } = changed
  // The person is checked when they change, so an owner who already has the shift can be given
  // other hours.
  if (userId && userId !== before.userId) checkPerson(call, userId, before)
  const former = plannable(world, venue).find(({ id }) => id === before.userId)
  // Who steps in for somebody and gives the shift back isn't the one who is missing there.
  const isFreed = !userId && former && former.membership.role !== 'owner'
  // Happens on any change, even of the hours alone: whoever was asked would have agreed to the old
  // shift.
  settleQuestions(call, before.id)
  keepShift(venue, {
    ...changed,
    ...(isFreed && { formerUserId: former.id, formerName: former.firstName, absentUserId: null }),
    // Somebody has laid hands on it: it is no longer what the automatic plan made.
    auto: false,
    changedAfterPublish: before.published,
  })
}

export function dropShift(call: StaffCall) {
  const { id } = shiftAhead(call)
  settleQuestions(call, id)
  const planned = plannedTimeOf(call.venue)
  // Assigns a new list instead of removing the entry in place, as the store requires.
  planned.shifts = planned.shifts.filter((shift) => shift.id !== id)
}

/** An owner steps in where somebody is missing. */
export function takeFromReserve(call: StaffCall) {
  const { venue, user, role } = call
  if (role !== 'owner' || !preferencesOf(user).scheduleReserve) {
    throw new Refusal(403, 'SCHEDULE_NOT_RESERVE')
  }
  const shift = shiftAhead(call)
  // Checked on the stored shift, so an owner can't displace somebody who has it by now.
  if (shift.userId) throw new Refusal(409, 'SCHEDULE_SHIFT_TAKEN')
  settleQuestions(call, shift.id)
  keepShift(venue, { ...shift, userId: user.id })
}

export function setMark(call: StaffCall<{ userId?: unknown; day?: unknown; kind?: unknown }>) {
  const { userId, day, kind } = call.body
  const person = findPerson(call, userId)
  const mark = kind ? choiceOf(kind, scheduleMarks, 'SCHEDULE_BAD_INPUT') : null
  // markDay gives the ids of the shifts that the mark took from the person; their questions are
  // settled next.
  const freed = markDay(call.venue, person, { day: dayOf(day), kind: mark })
  for (const id of freed) settleQuestions(call, id)
  // The roster and presence views show today, so marks on other days don't concern them.
  if (day === businessDay(call.venue)) {
    call.publish('roster.changed')
    call.publish('presence.changed')
  }
  return { freed }
}

/** Somebody hasn't come, and isn't expected any more today. */
export function markNoShow(call: StaffCall) {
  const { venue, params, publish } = call
  const person = findPerson(call, params.userId)
  const day = businessDay(venue)
  // Marks the current business day as absent and settles the questions about whatever shifts that
  // frees.
  for (const id of markDay(venue, person, { day, kind: 'absent' })) settleQuestions(call, id)
  publish('roster.changed')
}

/** What was planned for somebody goes to others; gives how many shifts that are. */
export function releaseShifts(
  call: StaffCall,
  person: CrewMember,
  /** Whoever only leaves the schedule ends the shift at which they are. */
  { evenBegun = false } = {},
): number {
  const now = venueNow(call.venue)
  // Begun shifts stay with the person unless evenBegun is set, so by default what somebody is
  // working on isn't taken from them.
  const isMeant = (shift: StoredShift) => evenBegun || !hasBegun(shift, now)
  const released = freeShifts(call.venue, person, { isMeant })
  for (const id of released) settleQuestions(call, id)
  return released.length
}

interface PersonInput {
  skills?: unknown
  inSchedule?: boolean
  releaseShifts?: boolean
}

/** What somebody can do, and whether they are planned at all. */
export function changePerson(call: StaffCall<PersonInput>) {
  const { user, params, body } = call
  const person = findPerson(call, params.userId)
  const { employment } = person.membership
  // Leaving skills out keeps the present ones; an empty list is refused below, since a planned
  // person needs at least one.
  const skills = body.skills === undefined ? employment.skills : skillsOf(body.skills)
  if (!skills.length) throw new Refusal(400, 'SCHEDULE_NO_SKILLS')
  const inSchedule = body.inSchedule ?? employment.inSchedule
  // The new values come last in the copy, so they win over the old employment and over the edit's
  // own fields.
  person.membership.employment = {
    ...employment,
    ...nextEdit(employment, user),
    skills,
    inSchedule,
  }
  // Shifts are released when somebody leaves the schedule with this very request and it asks for
  // that. Sending inSchedule as false again later frees nothing.
  const isReleased = employment.inSchedule && !inSchedule && body.releaseShifts === true
  return { released: isReleased ? releaseShifts(call, person) : 0 }
}
