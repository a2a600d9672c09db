/*
 * Answers people who follow a shift link without signing in. The code in the address is looked up
 * among the offers of the venues, and what it finds, the venue, the person asked and the offer, is
 * all that the rest works with. Looking returns the shift with a state seen from that person's
 * side, while taking and declining pass the same person and the offer's id on to the functions
 * that answer offers.
 */
import type { ShiftLink, ShiftLinkState } from '../../src/me/records.ts'
import { open, Refusal, type Call, type Endpoint } from '../server/endpoint.ts'
import type { World } from '../server/world.ts'
import { colleagues } from '../staff/crew.ts'
import { declineOffer, takeOffer } from './answering.ts'
import type { Author } from './asking.ts'
import { hasStarted, isStale, offeredShift } from './offers.ts'
import { plannedTimeOf, type StoredOffer } from './plannedTime.ts'

/** The question that a link leads to, and who was asked; nobody who doesn't work there any more. */
function asked({ world, params }: Call): Author & { offer: StoredOffer } {
  for (const venue of world.venues) {
    for (const offer of plannedTimeOf(venue).offers) {
      // Codes are kept by the id of the person asked, so the matching entry also tells who is
      // answering. Without a match the id is undefined, no colleague is found and the search goes
      // on.
      const [userId] = Object.entries(offer.codes).find(([, code]) => code === params.code) ?? []
      const { user } = colleagues(world, venue).find((one) => one.user.id === userId) ?? {}
      // Nobody is signed in who would tell the server which venue hears of the answer.
      const publish: Call['publish'] = (type, data, toUserId) =>
        world.events.publish(type, data, { venueId: venue.id, userId: toUserId })
      if (user) return { world, venue, user, publish, offer }
    }
  }
  throw new Refusal(404, 'SHIFT_LINK_NOT_FOUND')
}

/**
 * The order of the checks matters: a person's own no comes before whatever became of the offer,
 * and the clock is asked only when no status has settled it.
 */
function stateOf({ venue, user, offer }: ReturnType<typeof asked>): ShiftLinkState {
  const { status, declined, takerId, shiftId } = offer
  const isTaker = takerId === user.id
  if (declined.includes(user.id)) return 'declined'
  if (status === 'cancelled' || status === 'rejected') return status
  if (status === 'pending') return isTaker ? 'pending' : 'claimed'
  if (status === 'taken') {
    // The taker reads 'yours' only while the stored shift still carries their id; once it is
    // somebody else's, nobody's or gone, the answer is 'cancelled'.
    const shift = plannedTimeOf(venue).shifts.find(({ id }) => id === shiftId)
    if (!isTaker) return 'gone'
    return shift?.userId === user.id ? 'yours' : 'cancelled'
  }
  if (hasStarted(venue, offer)) return 'expired'
  return isStale(venue, offer) ? 'cancelled' : 'open'
}

function shiftLink(call: Call): ShiftLink {
  const found = asked(call)
  const { world, venue, user, offer } = found
  const shift = offeredShift(offer)
  return {
    venueName: venue.name,
    firstName: user.firstName,
    lang: user.language ?? 'pl',
    kind: offer.kind === 'give' ? 'giveaway' : 'offer',
    fromName: world.users.find(({ id }) => id === offer.fromUserId)?.firstName ?? '',
    shift: shift && {
      day: shift.day,
      start: shift.start,
      end: shift.end,
      skill: shift.skill,
      also: shift.also,
    },
    state: stateOf(found),
  }
}

/** The text messages that would have been sent, as `POST /sim/mail` shows them. */
export function shiftLinks(world: World): { email: string; link: string }[] {
  return world.venues.flatMap((venue) =>
    plannedTimeOf(venue).offers.flatMap(({ codes }) =>
      Object.entries(codes).map(([userId, code]) => ({
        email: world.users.find(({ id }) => id === userId)?.email ?? '',
        link: `/shift/${code}`,
      })),
    ),
  )
}

export const shiftLinkEndpoints: Endpoint[] = [
  open('GET', '/public/shift-link/:code', shiftLink),

  open('POST', '/public/shift-link/:code/take', (call) => {
    const { offer, ...author } = asked(call)
    takeOffer(author, offer.id)
  }),

  open('POST', '/public/shift-link/:code/decline', (call) => {
    const { offer, ...author } = asked(call)
    declineOffer(author, offer.id)
  }),
]
