/*
 * Settles which venue a session works in, either worked out from memberships and position or named
 * by the person. Both routes write the same two session fields, venueId and venueChosen, and once
 * venueChosen is set the automatic route leaves the venue alone. Naming a venue still works after
 * that, and its reply carries a new token.
 */
import { account, Refusal, type AccountCall, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { isClockedIn } from '../staff/attendance.ts'
import { isPosition, metresBetween, type Position } from '../venue/position.ts'
import { tokenOf, workplaces } from './sessions.ts'

type Resolution =
  | { mode: 'resolved'; switched: boolean }
  | { mode: 'choose'; candidates: { id: string; name: string }[]; gpsMayHelp: boolean }
  | { mode: 'none' }

/** Somebody standing this close to a venue works there today. */
const nearbyMetres = 300

/** Where a person who has just arrived works today, as far as the platform can tell. */
function resolveVenue({ user, session, body }: AccountCall<Partial<Position>>): Resolution {
  const venues = workplaces(user).map(({ venue }) => venue)
  // Two entries are enough to tell no venue, one venue and several apart.
  const [only, second] = venues
  if (!only) return { mode: 'none' }
  if (session.venueChosen) return { mode: 'resolved', switched: false }

  // A single workplace needs no position. Among several, the first in membership order within
  // range wins, even when a later one is closer.
  const found = second ? venues.find((venue) => isNear(venue, body)) : only
  if (!found) {
    const candidates = venues.map(({ id, name }) => ({ id, name }))
    return { mode: 'choose', candidates, gpsMayHelp: venues.some(({ position }) => position) }
  }
  // Compared before the assignment below, after which the two ids would be equal.
  const switched = session.venueId !== found.id
  session.venueId = found.id
  session.venueChosen = true
  return { mode: 'resolved', switched }
}

function isNear({ position }: Venue, here: Partial<Position>): boolean {
  // The position is optional in the request, so a missing one counts as not near. Exactly 300
  // metres is still near.
  return position !== null && isPosition(here) && metresBetween(position, here) <= nearbyMetres
}

export const activeVenueEndpoints: Endpoint[] = [
  account('GET', '/venues', ({ user }) =>
    workplaces(user).map(({ venue, role }) => ({
      venue: { id: venue.id, name: venue.name },
      role,
    })),
  ),

  account('POST', '/auth/resolve-venue', resolveVenue),

  account<{ venueId: string }>('POST', '/auth/active-venue', ({ world, user, session, body }) => {
    const chosen = workplaces(user).find(({ venue }) => venue.id === body.venueId)
    if (!chosen) throw new Refusal(403, 'Not an active member of this venue')
    // The memberships are filtered and not copied, so both calls give the same objects and
    // identity is enough to leave the chosen one out.
    const others = workplaces(user).filter((workplace) => workplace !== chosen)
    const isAtWork = others.some(({ venue }) => isClockedIn(venue, user.id))
    if (isAtWork) throw new Refusal(409, 'SHIFT_OPEN')
    session.venueId = chosen.venue.id
    session.venueChosen = true
    return {
      activeVenueId: chosen.venue.id,
      venueRole: chosen.role,
      token: tokenOf(world, session),
    }
  }),
]
