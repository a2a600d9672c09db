/*
 * Builds the answer to a person's request for their own schedule: shifts, marks, questions,
 * absences, publication, month and phone numbers. mySchedule settles the range of days first, then
 * the shifts and the availability request, because the marks and the phone list depend on them.
 * The helpers read the venue's planned time and change nothing. Days are ISO strings, so comparing
 * them as text compares them as dates, and ranges include both ends.
 */
import type { MyAvailabilityRequest, MySchedule, ReleasedShift } from '../../../src/me/records.ts'
import { runsVenue } from '../../../src/core/session/roles.ts'
import { isAway } from '../../../src/schedule/records.ts'
import { contactOf } from '../../account/contact.ts'
import { hasStaffPhoto } from '../../account/photos.ts'
import { hasGoneOut } from '../../messages/quietHours.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import { without } from '../../server/without.ts'
import { colleagues } from '../../staff/crew.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { plannedTimeOf } from '../plannedTime.ts'
import { monthSoFar } from './monthSoFar.ts'
import { ownShift } from './ownShifts.ts'
import { nameOf, questions } from './questions.ts'

/** For the demo; a real platform would push notices with the other half of it. */
const pushKey =
  'BHJtbLERXA77qIuKuHHTGefKeYomkmZPNM_71mShYaq7xWZICLHjV6BOdB6Klh3TqhrOwPt4PssNwAVxOPc_rlQ'

/**
 * Gives null unless the person was asked, the request has gone out and its last day isn't over. A
 * request up to 2027-03-24 still shows on that business day and is gone on the 25th.
 */
function availabilityRequest({ venue, user }: StaffCall): MyAvailabilityRequest | null {
  const { availability: request, shifts } = plannedTimeOf(venue)
  const isAsked = request?.asked.includes(user.id) && hasGoneOut(venue, request.sendAt)
  if (!request || !isAsked || request.to < businessDay(venue)) return null
  const { id, from: fromDay, to: toDay, deadline, done } = request
  // Drafts are left out, so the person doesn't learn of a shift before it is published.
  const own = shifts.filter(
    ({ userId, published, day }) =>
      userId === user.id && published && fromDay <= day && day <= toDay,
  )
  const planned = own.map(({ day, start }) => ({ day, start }))
  return { id, fromDay, toDay, deadline, shifts: planned, done: done.includes(user.id) }
}

/** What the person reported lately, and what became of the shifts that it freed. */
function absences(call: StaffCall, since: string): Pick<MySchedule, 'absences' | 'released'> {
  const { venue, user } = call
  const planned = plannedTimeOf(venue)
  // An absence counts by its last day. With today at 2027-03-24 the caller passes 2027-03-17: one
  // that ended on the 17th is listed, one that ended on the 16th isn't.
  const own = planned.absences.filter(({ userId, toDay }) => userId === user.id && toDay >= since)
  const freedIds = own.flatMap((absence) => absence.freedIds)
  // Freed ids are looked up among the present shifts, so a dropped shift disappears from the list,
  // and so does one that has come back to the person.
  const released = planned.shifts
    .filter(({ id, userId }) => freedIds.includes(id) && userId !== user.id)
    .map(({ id, day, start, end, userId }): ReleasedShift => {
      // The name is empty while nobody has taken the shift.
      return { id, day, start, end, takenByName: nameOf(call, userId) }
    })
  return { absences: own.map((absence) => without(absence, 'freedIds', 'userId')), released }
}

/** What was published last, as long as there are days of it to come. */
function newestPublication({ venue, user, workplace }: StaffCall): MySchedule['publication'] {
  // Somebody who isn't planned has no publication to acknowledge.
  if (!workplace.employment.inSchedule) return null
  // Sorted newest first by the time of publishing, so the first entry is the one wanted, whatever
  // days it covers.
  const [newest] = plannedTimeOf(venue)
    .publications.filter(({ toDay }) => toDay >= businessDay(venue))
    .sort((a, b) => b.publishedAt.localeCompare(a.publishedAt))
  if (!newest) return null
  const { id, fromDay, toDay, acks } = newest
  return { id, fromDay, toDay, acked: acks.includes(user.id) }
}

/** Whom to phone, since a message may be read too late. */
function managersToCall({ world, venue, user }: StaffCall): MySchedule['call'] {
  // Leaves out the person themselves and managers without a number, so the list can be empty.
  return colleagues(world, venue)
    .filter((one) => runsVenue(one.role) && one.user !== user && one.user.phone)
    .map((one) => ({ name: one.user.firstName, phone: one.user.phone ?? '' }))
}

export function mySchedule(call: StaffCall): MySchedule {
  const { world, venue, user, role, query } = call
  const { id: userId, firstName: name } = user
  const planned = plannedTimeOf(venue)
  const today = businessDay(venue)
  // After midnight the person's own calendar is a day ahead.
  const from = [query.get('from') ?? today, today].sort()[0] ?? today
  // Without a given end the range is fourteen days including the first: from 2027-03-24 it runs to
  // 2027-04-06.
  const to = query.get('to') ?? dayLater(from, 13)
  const isShown = ({ day }: { day: string }) => from <= day && day <= to

  const shifts = planned.shifts
    .filter((shift) => shift.userId === userId && shift.published && isShown(shift))
    .sort((a, b) => a.day.localeCompare(b.day) || a.start - b.start)
    .map((shift) => ownShift(call, shift))
  const availRequest = availabilityRequest(call)
  // Marks on the days asked about are sent even outside the shown range, so that the person sees
  // what they have already answered.
  const isAsked = ({ day }: { day: string }) =>
    availRequest !== null && availRequest.fromDay <= day && day <= availRequest.toDay

  // A mark is locked by the same rule by which the availability route refuses to change it; the
  // two must stay alike. Absences reach back seven days, and phone numbers are sent just when one
  // of the shifts in the range is soon.
  return {
    today,
    me: { userId, name, hasPhoto: hasStaffPhoto(world, userId), owner: role === 'owner' },
    shifts,
    marks: planned.marks
      .filter((mark) => mark.userId === userId && (isShown(mark) || isAsked(mark)))
      .map(({ own, ...mark }) => ({ ...mark, locked: !own || isAway(mark.kind) })),
    ...questions(call),
    publication: newestPublication(call),
    availRequest,
    ...absences(call, dayLater(today, -7)),
    month: monthSoFar(call),
    push: { key: pushKey },
    profile: contactOf(user),
    call: shifts.some(({ soon }) => soon) ? managersToCall(call) : [],
  }
}
