/*
 * Sorts the venue's stored offers into what a person is asked, what they have agreed to take, and
 * what they have asked of others. questions filters the offers, and question and ownRequest word
 * each of them for the one who reads it. Both give a list of one or none, so flatMap drops offers
 * that can't be shown.
 */
import type { MyOffer, MyRequest, MySchedule } from '../../../src/me/records.ts'
import { hasGoneOut } from '../../messages/quietHours.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import { isCurrent, isRunning, offeredShift, wantedShift } from '../offers.ts'
import { plannedTimeOf, type StoredOffer, type StoredShift } from '../plannedTime.ts'

/**
 * An open shift, a missing id and an unknown person give an empty name.
 */
export function nameOf({ world }: StaffCall, userId: string | undefined | null): string {
  return world.users.find(({ id }) => id === userId)?.firstName ?? ''
}

const detailOf = ({ day, start, end, skill, also }: StoredShift) => ({
  day,
  start,
  end,
  skill,
  also,
})

/** The question as the person reads it who is asked. */
function question(call: StaffCall, offer: StoredOffer): MyOffer[] {
  const shift = offeredShift(offer)
  // For whoever is asked, the shift wanted in return is their own, which is why it becomes mine.
  // Offers other than swaps have none.
  const wanted = wantedShift(offer)
  if (!shift) return []
  const kind = offer.kind === 'give' ? 'giveaway' : offer.kind
  const fromName = nameOf(call, offer.fromUserId)
  return [
    { id: offer.id, kind, fromName, ...detailOf(shift), ...(wanted && { mine: detailOf(wanted) }) },
  ]
}

function ownRequest(call: StaffCall, offer: StoredOffer): MyRequest[] {
  const { id, kind, shiftId, status, asked, takerId, decidedByName = '' } = offer
  const shift = offeredShift(offer)
  const wanted = wantedShift(offer)
  // Cancelled requests disappear, while taken and rejected ones stay so that the sender learns the
  // outcome.
  if (!shift || status === 'cancelled') return []
  const other = wanted && { ...detailOf(wanted), name: nameOf(call, wanted.userId) }
  return [
    {
      ...detailOf(shift),
      id,
      kind: kind === 'swap' ? 'swap' : 'giveaway',
      shiftId,
      ...(other && { other }),
      status,
      askedNames: asked.map((userId) => nameOf(call, userId)),
      takenByName: nameOf(call, takerId),
      decidedByName,
    },
  ]
}

/** What the person is asked about shifts, and what they ask their colleagues. */
export function questions(call: StaffCall): Pick<MySchedule, 'offers' | 'taking' | 'requests'> {
  const { venue, user } = call
  // An offer that is still running but no longer current is hidden from all three lists. Finished
  // ones pass, as the sender's requests need them.
  const offers = plannedTimeOf(venue).offers.filter(
    (offer) => !isRunning(offer) || isCurrent(venue, offer),
  )
  // Requests stay for 14 days after they were made. ISO times in UTC can be compared as text.
  const lately = new Date(Date.now() - 14 * 86_400_000).toISOString()
  // Taking an offer makes it pending, so it leaves this list for everybody who was asked and shows
  // under taking for the one who agreed.
  const isWaiting = ({ status, asked, declined, sendAt }: StoredOffer) =>
    status === 'open' &&
    asked.includes(user.id) &&
    !declined.includes(user.id) &&
    hasGoneOut(venue, sendAt)
  return {
    offers: offers.filter(isWaiting).flatMap((offer) => question(call, offer)),
    taking: offers
      .filter(({ status, takerId }) => status === 'pending' && takerId === user.id)
      .flatMap((offer) => question(call, offer)),
    requests: offers
      .filter(({ fromUserId, createdAt }) => fromUserId === user.id && createdAt >= lately)
      .flatMap((offer) => ownRequest(call, offer)),
  }
}
