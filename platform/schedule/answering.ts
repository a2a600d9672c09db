/*
 * Carries an offered shift from the question to its outcome: somebody takes it, declines it, or it
 * is withdrawn. An offer is never changed in place; a copy with the new status is stored through
 * keepOffer, and the messages that asked about it are then withdrawn. A cover changes hands at
 * once, while a gift or a swap waits as pending for a manager.
 */
import { isDeclinedByAll } from '../../src/schedule/records.ts'
import { sendMessage, withdrawQuestions } from '../messages/unread.ts'
import { Refusal } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { plannable } from '../staff/crew.ts'
import type { Author } from './asking.ts'
import { canWork } from './candidates.ts'
import { messageText } from './messageTexts.ts'
import {
  hasStarted,
  isRunning,
  isStale,
  keepOffer,
  offeredShift,
  runningOffer,
  wantedShift,
} from './offers.ts'
import { plannedTimeOf, type StoredOffer, type StoredShift } from './plannedTime.ts'
import { findShift, keepShift } from './shifts.ts'
import { shiftWords } from './shiftWords.ts'
import { scheduleChanged, tellManagers } from './telling.ts'

/** A question that the person was asked and can still answer. */
function openQuestion(venue: Venue, id: string | undefined, userId: string): StoredOffer {
  const offer = plannedTimeOf(venue).offers.find((one) => one.id === id)
  const isTheirs = offer?.asked.includes(userId) && !offer.declined.includes(userId)
  // An unknown offer, one put to others, one already declined and a cancelled one all get the same
  // answer. Those decided in another way get the 409 below.
  if (!offer || !isTheirs || offer.status === 'cancelled') {
    throw new Refusal(404, 'SCHEDULE_OFFER_NOT_FOUND')
  }
  if (offer.status !== 'open') throw new Refusal(409, 'SCHEDULE_OFFER_GONE')
  return offer
}

/**
 * With a userId only that person's question goes; without one everybody's does, including a
 * manager's request to approve.
 */
export function endQuestion(call: Author, offer: StoredOffer, userId?: string) {
  withdrawQuestions(
    call,
    ({ kind, id }, toUserId) =>
      (kind === 'offer' || kind === 'approve') &&
      id === offer.id &&
      (!userId || userId === toUserId),
  )
}

/** The shift changes hands: in a swap, both do. */
export function handOver(venue: Venue, { shiftId, otherShiftId, ...offer }: StoredOffer) {
  // takerId must be set by now, which is why takeOffer passes the answered copy and not the offer
  // it found.
  const { fromUserId, takerId } = offer
  keepShift(venue, { ...findShift(venue, shiftId), userId: takerId })
  if (otherShiftId) keepShift(venue, { ...findShift(venue, otherShiftId), userId: fromUserId })
}

/** Somebody takes the shift. What a colleague gives away or swaps is then for a manager to allow. */
export function takeOffer(call: Author, id: string | undefined) {
  const { world, venue, user } = call
  const offer = openQuestion(venue, id, user.id)
  const shift = offeredShift(offer)
  if (hasStarted(venue, offer)) throw new Refusal(409, 'SCHEDULE_SHIFT_STARTED')
  if (!shift || isStale(venue, offer)) throw new Refusal(409, 'SCHEDULE_OFFER_GONE')
  const person = plannable(world, venue).find((one) => one.id === user.id)
  // wantedShift is passed along because in a swap the taker gives up a shift of their own.
  if (!person || !canWork(venue, person, shift, wantedShift(offer))) {
    throw new Refusal(409, 'SCHEDULE_NOT_FOR_YOU')
  }
  const isCover = offer.kind === 'cover'
  const answered: StoredOffer = {
    ...offer,
    status: isCover ? 'taken' : 'pending',
    takerId: user.id,
  }
  // Stored first, so that the next person to answer finds the offer no longer open and is refused.
  keepOffer(venue, answered)
  // Must come before askToAllow: it withdraws "approve" messages for this offer too, and would
  // take back the one just sent.
  endQuestion(call, offer)
  if (isCover) handOver(venue, answered)
  else askToAllow(call, answered, shift)
  scheduleChanged(call, offer)
}

function askToAllow(call: Author, offer: StoredOffer, shift: StoredShift) {
  const { world, user } = call
  const asker = world.users.find(({ id }) => id === offer.fromUserId)?.firstName ?? ''
  const wanted = wantedShift(offer)
  const places = { name: asker, taker: user.firstName, shift: shiftWords(shift) }
  const text = wanted
    ? messageText('allowSwap', { ...places, other: shiftWords(wanted) })
    : messageText('allowGive', places)
  const action = { kind: 'approve', id: offer.id }
  tellManagers(call, { text, action }, offer.fromUserId)
}

/** Once everybody has said no, a colleague's wish is over; a manager may still ask others. */
export function declineOffer(call: Author, id: string | undefined) {
  const { venue, user } = call
  const offer = openQuestion(venue, id, user.id)
  const answered = { ...offer, declined: [...offer.declined, user.id] }
  const isOver = isDeclinedByAll(answered)
  // When the last person asked says no, a gift or a swap becomes "rejected", but a cover stays
  // "open".
  const status = isOver && offer.kind !== 'cover' ? 'rejected' : 'open'
  keepOffer(venue, { ...answered, status })
  // Only this person's question is withdrawn; colleagues who haven't answered keep theirs.
  endQuestion(call, offer, user.id)
  if (isOver) tellNobodyCan(call, offer)
  scheduleChanged(call)
}

/** Whoever waits for a yes would wait in vain. */
function tellNobodyCan(call: Author, offer: StoredOffer) {
  const shift = offeredShift(offer)
  if (!shift) return
  const places = { name: call.user.firstName, shift: shiftWords(shift) }
  // An offer with a sender came from a colleague, who gets the news personally; without one, the
  // managers are told.
  if (offer.fromUserId) {
    const text = messageText(offer.kind === 'swap' ? 'swapDeclined' : 'giveDeclined', places)
    sendMessage(call, offer.fromUserId, { text })
    return
  }
  const text = messageText('coverDeclined', places)
  tellManagers(call, { text, action: { kind: 'sched', id: shift.day } }, call.user.id)
}

/** The asker needs no answer any more, or the shift has changed. */
export function withdrawOffer(call: Author, offer: StoredOffer) {
  // Checked before the write, so an offer already decided can't be turned into a cancelled one.
  if (!isRunning(offer)) throw new Refusal(409, 'SCHEDULE_REQUEST_DECIDED')
  keepOffer(call.venue, { ...offer, status: 'cancelled' })
  endQuestion(call, offer)
  scheduleChanged(call)
}

/** Somebody asks about the shift as it was: nobody has to answer any more. */
export function settleQuestions(call: Author, shiftId: string) {
  // Without a running offer nothing happens, so reportAbsence can call this for each freed shift
  // without looking first.
  const offer = runningOffer(call.venue, shiftId)
  if (offer) withdrawOffer(call, offer)
}
