import { withdrawQuestions } from '../messages/unread.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { textsOf } from '../server/inputs.ts'
import { withdrawOffer } from './answering.ts'
import { askAbout } from './asking.ts'
import { candidatesFor } from './candidates.ts'
import { isRunning, isStale } from './offers.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { findShift } from './shifts.ts'

export interface OfferInput {
  shiftId?: unknown
  userIds?: unknown
}

/** Asks colleagues whether they take a shift that nobody has. */
export function offerShift(call: StaffCall<OfferInput>) {
  const { shiftId, userIds } = call.body
  const shift = findShift(call.venue, shiftId)
  if (shift.userId) throw new Refusal(409, 'SCHEDULE_SHIFT_TAKEN')
  askAbout(call, { kind: 'cover', shift, userIds: textsOf(userIds) })
}

/** Who can still be asked: nobody is who has said no to the shift as it is now. */
export function substitutesFor({ world, venue, params }: StaffCall) {
  const shift = findShift(venue, params.id)
  const declined = plannedTimeOf(venue)
    .offers.filter((offer) => offer.shiftId === shift.id && !isStale(venue, offer))
    .flatMap((offer) => offer.declined)
  return candidatesFor(world, venue, shift).filter(({ userId }) => !declined.includes(userId))
}

export function endOffer(call: StaffCall) {
  const { venue, params } = call
  const offer = plannedTimeOf(venue).offers.find(({ id }) => id === params.id)
  if (offer?.kind !== 'cover' || !isRunning(offer)) {
    throw new Refusal(404, 'SCHEDULE_OFFER_NOT_FOUND')
  }
  withdrawOffer(call, offer)
}

/** Somebody who runs the venue has taken note: the others needn't any more. */
export function acknowledgeAbsence(call: StaffCall) {
  const { venue, user, params } = call
  const planned = plannedTimeOf(venue)
  const absence = planned.absences.find(({ id }) => id === params.id)
  if (!absence) throw new Refusal(404, 'SCHEDULE_ABSENCE_NOT_FOUND')
  withdrawQuestions(call, ({ kind, id }) => kind === 'absence' && id === absence.id)
  if (absence.ackAt) return
  const noted = { ...absence, ackAt: new Date().toISOString(), ackByName: user.firstName }
  planned.absences = planned.absences.map((one) => (one === absence ? noted : one))
}
