/*
 * Settles a give or a swap that is waiting for a decision by somebody who runs the venue. An
 * allowed offer is first checked against the plan as it is now; then the decision is stored, the
 * question ended and, if allowed, the shifts handed over. The check throws before anything is
 * stored, so a refused approval leaves the offer pending.
 */
import { Refusal } from '../server/endpoint.ts'
import { plannable } from '../staff/crew.ts'
import { endQuestion, handOver } from './answering.ts'
import type { Author } from './asking.ts'
import { canWork } from './candidates.ts'
import { hasStarted, isStale, keepOffer, offeredShift, wantedShift } from './offers.ts'
import { plannedTimeOf, type StoredOffer } from './plannedTime.ts'
import { scheduleChanged } from './telling.ts'

/** Since the colleagues agreed, one of them may have got something else to do. */
function checkStillPossible({ world, venue }: Author, offer: StoredOffer) {
  const [given, wanted] = [offeredShift(offer), wantedShift(offer)]
  if (!given || isStale(venue, offer) || hasStarted(venue, offer)) {
    throw new Refusal(409, 'SCHEDULE_REQUEST_STALE')
  }
  const people = plannable(world, venue)
  const taker = people.find(({ id }) => id === offer.takerId)
  const asker = people.find(({ id }) => id === offer.fromUserId)
  // A swap has to work both ways, and for each person the shift they give up is not held against
  // them.
  const isPossible =
    taker &&
    canWork(venue, taker, given, wanted) &&
    (!wanted || (asker && canWork(venue, asker, wanted, given)))
  if (!isPossible) throw new Refusal(409, 'SCHEDULE_TAKER_NOT_ELIGIBLE')
}

/** Somebody who runs the venue says whether two colleagues may do as they agreed. */
export function decideOffer(call: Author, id: string | undefined, isAllowed: boolean) {
  const { venue, user } = call
  const offer = plannedTimeOf(venue).offers.find((one) => one.id === id && one.kind !== 'cover')
  if (!offer || offer.status === 'cancelled') throw new Refusal(404, 'SCHEDULE_REQUEST_NOT_FOUND')
  if (offer.status !== 'pending') throw new Refusal(409, 'SCHEDULE_REQUEST_DECIDED')
  // Nobody decides on their own request, not even to reject it.
  if (offer.fromUserId === user.id) throw new Refusal(403, 'SCHEDULE_OWN_REQUEST')
  // A rejection skips the check, so an offer that has gone stale can still be turned down.
  if (isAllowed) checkStillPossible(call, offer)
  const status = isAllowed ? 'taken' : 'rejected'
  const decided: StoredOffer = { ...offer, status, decidedByName: user.firstName }
  keepOffer(venue, decided)
  endQuestion(call, offer)
  if (isAllowed) handOver(venue, decided)
  scheduleChanged(call, offer)
}
