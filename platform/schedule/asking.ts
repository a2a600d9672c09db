/*
 * Turns the wish to have a shift covered, given away or swapped into one stored offer and a
 * message to each person asked. Shifts that have begun or are already asked about are refused
 * first, then settleQuestions runs for the shifts, and only then is it worked out who can do the
 * work. The offer ties the parts together: the messages carry its id, and it keeps the shifts as
 * they stood when the question was asked.
 */
import { quietUntil } from '../messages/quietHours.ts'
import { sendMessage } from '../messages/unread.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { newId } from '../server/world.ts'
import { plannable } from '../staff/crew.ts'
import { settleQuestions } from './answering.ts'
import { candidatesFor, canWork } from './candidates.ts'
import { messageText, type Written } from './messageTexts.ts'
import { isAskedAbout, keepOffer } from './offers.ts'
import type { StoredOffer, StoredShift } from './plannedTime.ts'
import { hasBegun, venueNow } from './shiftClock.ts'
import { shiftWords } from './shiftWords.ts'

/** Whoever asks or answers; who answers by a link isn't signed in. */
export type Author = Pick<StaffCall, 'world' | 'venue' | 'user' | 'publish'>

interface Question {
  kind: StoredOffer['kind']
  shift: StoredShift
  /** A colleague's, wanted for it. */
  other?: StoredShift
  /**
   * Whom the caller would like to ask; askAbout drops those who can't do the shift.
   */
  userIds: readonly string[]
}

function questionText({ user }: Author, { kind, shift, other }: Question): Written {
  const places = { name: user.firstName, shift: shiftWords(shift) }
  if (kind === 'cover') return messageText('cover', places)
  // A swap without a second shift is worded as a give, since there is nothing to name in return.
  if (kind === 'give' || !other) return messageText('give', places)
  return messageText('swap', { ...places, other: shiftWords(other) })
}

/** Asks people whether they take a shift. Who can't do it isn't asked. */
export function askAbout(call: Author, question: Question): StoredOffer {
  const { venue, user } = call
  const { kind, shift, other, userIds } = question
  const shifts = other ? [shift, other] : [shift]
  if (shifts.some((one) => hasBegun(one, venueNow(venue)))) {
    throw new Refusal(409, 'SCHEDULE_SHIFT_STARTED')
  }
  if (shifts.some((one) => isAskedAbout(venue, one))) {
    throw new Refusal(409, 'SCHEDULE_REQUEST_EXISTS')
  }
  for (const { id } of shifts) settleQuestions(call, id)
  // In a swap the colleague's own shift is passed as the one given up, so it doesn't count as a
  // clash for them.
  const able = other
    ? plannable(call.world, venue).filter((person) => canWork(venue, person, shift, other))
    : candidatesFor(call.world, venue, shift).map(({ userId: id }) => ({ id }))
  // Filtering the able people, not the wished ids, keeps their order and asks nobody twice when an
  // id is repeated.
  const asked = able.map(({ id }) => id).filter((id) => userIds.includes(id))
  if (!asked.length) throw new Refusal(409, 'SCHEDULE_NO_CANDIDATES')

  const now = new Date().toISOString()
  const sendAt = quietUntil(venue)
  // During quiet hours sendAt is set and sentAt stays null; otherwise sentAt is now. Only an offer
  // without a second shift gets codes, one for each person asked.
  const offer: StoredOffer = {
    id: newId(),
    kind,
    status: 'open',
    shiftId: shift.id,
    otherShiftId: other?.id,
    ...(kind !== 'cover' && { fromUserId: user.id }),
    asked,
    declined: [],
    sendAt,
    sentAt: sendAt ? null : now,
    asOf: shifts,
    codes: other ? {} : Object.fromEntries(asked.map((id) => [id, newId()])),
    createdAt: now,
  }
  keepOffer(venue, offer)
  const text = questionText(call, question)
  for (const id of asked) {
    sendMessage(call, id, { text, action: { kind: 'offer', id: offer.id, sub: kind } })
  }
  return offer
}
