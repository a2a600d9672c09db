/*
 * Serves a staff member's own schedule: reading it, marking days, acknowledging what was
 * published, reporting absence, and giving shifts away or swapping them. The acting person comes
 * from the call, and ownShift turns down a shift that isn't theirs before candidates are listed or
 * colleagues are asked. Handlers that write the venue's planned time look the record up, refuse if
 * it doesn't fit, put a changed copy in its place and end with scheduleChanged. Answers to offers
 * are handed to the answering module. Giveaways and swaps both go through askAbout and differ in
 * whom they ask.
 */
import type { GiveCandidate, SwapOption } from '../../../src/me/records.ts'
import { isAway, type ScheduleMarkKind } from '../../../src/schedule/records.ts'
import { hasStaffPhoto } from '../../account/photos.ts'
import { withdrawQuestions } from '../../messages/unread.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf, textsOf } from '../../server/inputs.ts'
import { stateOf, type User } from '../../server/world.ts'
import { plannable } from '../../staff/crew.ts'
import { reportAbsence } from '../absences.ts'
import { declineOffer, takeOffer, withdrawOffer } from '../answering.ts'
import { askAbout } from '../asking.ts'
import { candidatesFor, canWork } from '../candidates.ts'
import { dayOf } from '../inputs.ts'
import { markDay } from '../marks.ts'
import { isAskedAbout } from '../offers.ts'
import { markOn, plannedTimeOf, type StoredShift } from '../plannedTime.ts'
import { hasBegun, venueNow } from '../shiftClock.ts'
import { findShift } from '../shifts.ts'
import { scheduleChanged } from '../telling.ts'
import { mySchedule } from './mySchedule.ts'

/** Browsers that want to hear of the person's schedule. Nothing is pushed from here. */
const subscriptionsOf = stateOf((_user: User): unknown[] => [])

/**
 * Guards the routes that name a shift by id. A colleague's shift gets the refusal for a missing
 * one, so the reply doesn't reveal that the shift is there. An open shift, which has no userId, is
 * refused in the same way.
 */
function ownShift({ venue, user }: StaffCall, id: unknown): StoredShift {
  const shift = findShift(venue, id)
  if (shift.userId !== user.id) throw new Refusal(404, 'SCHEDULE_SHIFT_NOT_FOUND')
  return shift
}

/** Only the person's own word about a day is theirs to change. */
function markOwnDay(call: StaffCall<{ day?: unknown; kind?: ScheduleMarkKind | null }>) {
  const { venue, user, body } = call
  const day = dayOf(body.day)
  // A missing or null kind stays null and goes on to markDay as such. The list allows wishes
  // alone, so a kind such as sick can't be set through this route.
  const kind = body.kind ? choiceOf(body.kind, ['want', 'off']) : null
  const mark = markOn(venue, user.id, day)
  // This must come before markDay, which would otherwise overwrite the day. It holds for a null
  // kind too: a mark that a manager made, or an absence, can't be lifted here either.
  if (mark && (!mark.own || isAway(mark.kind))) throw new Refusal(403, 'SCHEDULE_MARK_LOCKED')
  markDay(venue, user, { day, kind, own: true })
  scheduleChanged(call)
}

/** Colleagues' shifts that both could do in place of their own. */
function swapOptions(call: StaffCall): SwapOption[] {
  const { world, venue, user, params } = call
  const shift = ownShift(call, params.id)
  // Members without an account are left out, as nobody could answer for them. Both sides of the
  // swap are looked up in this one list, which is why they can be compared by reference below.
  const people = plannable(world, venue).filter((person) => person.user)
  const me = people.find(({ id }) => id === user.id)
  const now = venueNow(venue)
  // A shift that is already the subject of a question is skipped, so that two questions don't run
  // about it at once.
  return plannedTimeOf(venue)
    .shifts.filter(
      (other) => other.published && !hasBegun(other, now) && !isAskedAbout(venue, other),
    )
    .flatMap((other) => {
      const person = people.find(({ id }) => id === other.userId)
      // No person is found for an open shift or for one whose holder has no account. If the caller
      // can't be planned here, me is undefined and the result is empty.
      if (!me || !person || person === me) return []
      // Both directions have to work: the caller does the other shift with their own given up, and
      // the colleague does the caller's with theirs given up.
      if (!canWork(venue, me, other, shift) || !canWork(venue, person, shift, other)) return []
      const { id: userId, firstName: name } = person
      const { id: otherShiftId, day, start, end, skill, also } = other
      const hasPhoto = hasStaffPhoto(world, userId)
      return { otherShiftId, userId, name, hasPhoto, day, start, end, skill, also }
    })
    .sort((a, b) => a.day.localeCompare(b.day) || a.start - b.start)
}

export const ownScheduleEndpoints: Endpoint[] = [
  staff('GET', '/schedule/me', mySchedule),

  staff('PUT', '/schedule/me/availability', markOwnDay),

  staff<{ publicationId?: unknown }>('POST', '/schedule/me/ack', (call) => {
    const planned = plannedTimeOf(call.venue)
    const seen = planned.publications.find(({ id }) => id === call.body.publicationId)
    if (!seen) throw new Refusal(404, 'SCHEDULE_PUBLICATION_NOT_FOUND')
    // The set keeps one entry per person, so acknowledging twice changes nothing.
    const acks = [...new Set([...seen.acks, call.user.id])]
    // Takes back the notice about this publication from the caller alone; the others who got it
    // still have to read it.
    withdrawQuestions(
      call,
      ({ kind, id }, to) => kind === 'pub' && id === seen.id && to === call.user.id,
    )
    // The comparison by reference works because seen was found in this same list.
    planned.publications = planned.publications.map((one) =>
      one === seen ? { ...one, acks } : one,
    )
    scheduleChanged(call)
  }),

  staff('POST', '/schedule/me/availability-requests/:id/done', (call) => {
    const planned = plannedTimeOf(call.venue)
    const { availability } = planned
    // A venue holds one availability request at a time. The id of an earlier one therefore gets a
    // 404, as does anybody who wasn't asked.
    if (availability?.id !== call.params.id || !availability?.asked.includes(call.user.id)) {
      throw new Refusal(404, 'SCHEDULE_REQUEST_NOT_FOUND')
    }
    const done = [...new Set([...availability.done, call.user.id])]
    planned.availability = { ...availability, done }
    // No id is compared, since there is just the one request whose question could be waiting.
    withdrawQuestions(call, ({ kind }, to) => kind === 'avail' && to === call.user.id)
    scheduleChanged(call)
  }),

  staff('POST', '/schedule/me/offers/:id/take', (call) => takeOffer(call, call.params.id)),
  staff('POST', '/schedule/me/offers/:id/decline', (call) => declineOffer(call, call.params.id)),
  staff('POST', '/schedule/me/offers/:id/cancel', (call) => {
    const { venue, user, params } = call
    // Matching on fromUserId lets people cancel what they asked themselves. Offers without a
    // sender or from a colleague end in the 404.
    const own = plannedTimeOf(venue).offers.find(
      ({ id, fromUserId }) => id === params.id && fromUserId === user.id,
    )
    if (!own) throw new Refusal(404, 'SCHEDULE_REQUEST_NOT_FOUND')
    withdrawOffer(call, own)
  }),

  staff('POST', '/schedule/me/absence', (call) => reportAbsence(call, call.body ?? {})),

  staff('GET', '/schedule/me/shifts/:id/give-candidates', (call): GiveCandidate[] =>
    candidatesFor(call.world, call.venue, ownShift(call, call.params.id)).map(
      ({ userId, name, hasPhoto }) => ({ userId, name, hasPhoto }),
    ),
  ),
  staff('GET', '/schedule/me/shifts/:id/swap-options', swapOptions),

  staff<{ shiftId?: unknown; userIds?: unknown }>('POST', '/schedule/me/giveaway', (call) => {
    const { shiftId, userIds } = call.body
    askAbout(call, { kind: 'give', shift: ownShift(call, shiftId), userIds: textsOf(userIds) })
    scheduleChanged(call)
  }),

  staff<{ shiftId?: unknown; otherShiftId?: unknown }>('POST', '/schedule/me/swap', (call) => {
    const { shiftId, otherShiftId } = call.body
    // The caller's shift is checked for ownership, the other one merely has to be found. Its
    // holder is the one person asked.
    const shift = ownShift(call, shiftId)
    const other = findShift(call.venue, otherShiftId)
    askAbout(call, { kind: 'swap', shift, other, userIds: [other.userId ?? ''] })
    scheduleChanged(call)
  }),

  staff<{ subscription?: unknown }>('POST', '/schedule/me/push', ({ user, body }) => {
    subscriptionsOf(user).push(body.subscription)
  }),
]
