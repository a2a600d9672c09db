import type { VenueRole } from '../../src/core/session/roles.ts'
import { invitationsOf } from '../account/invitations.ts'
import {
  stateOf,
  worksHere,
  type Membership,
  type User,
  type Venue,
  type World,
} from '../server/world.ts'

/** Anybody who belongs to a venue, in whatever way. */
export interface CrewMember {
  /** The account's; the membership's while an invitation waits. */
  id: string
  firstName: string
  email: string
  membership: Membership
  /** Missing while an invitation waits. */
  user?: User
}

/** What plans and timesheets call somebody, who may be invited by an address alone. */
export function calledName({ firstName, email }: Pick<CrewMember, 'firstName' | 'email'>): string {
  return firstName || email
}

/** Everybody who belongs to the venue: at work here, practising, turned away or only invited. */
export function crewOf(world: World, venue: Venue): CrewMember[] {
  const members = world.users.flatMap((user): CrewMember[] => {
    const membership = user.memberships.find((one) => one.venue === venue)
    const { id, firstName, email } = user
    return membership ? [{ id, firstName, email, membership, user }] : []
  })
  const invited = invitationsOf(world)
    .filter(({ membership, used }) => membership.venue === venue && !used)
    .map(({ email, name, membership }) => ({
      id: membership.id,
      firstName: name,
      email,
      membership,
    }))
  return [...members, ...invited]
}

const leaversOf = stateOf((_venue: Venue) => new Map<string, CrewMember>())

/** Somebody belongs to the venue no longer, but its books go on naming them. */
export function keepName(
  venue: Venue,
  { id, firstName, email, membership }: CrewMember,
  lastDay: string,
) {
  const employment = { ...membership.employment, inSchedule: false, workUntil: lastDay }
  leaversOf(venue).set(id, { id, firstName, email, membership: { ...membership, employment } })
}

/** For the books of what has been: the crew, and whoever has left it. */
export function crewOfAllTimes(world: World, venue: Venue): CrewMember[] {
  const crew = crewOf(world, venue)
  const present = new Set(crew.map(({ id }) => id))
  return [...crew, ...[...leaversOf(venue).values()].filter(({ id }) => !present.has(id))]
}

/** Everybody who works in the venue; those who still practise don't yet. */
export function colleagues(world: World, venue: Venue): { user: User; role: VenueRole }[] {
  return crewOf(world, venue).flatMap(({ user, membership }) =>
    user && worksHere(membership) ? [{ user, role: membership.role }] : [],
  )
}

/** Who can be planned: also somebody who hasn't accepted the invitation yet. */
export function plannable(world: World, venue: Venue): CrewMember[] {
  return crewOf(world, venue).filter(
    ({ membership }) => worksHere(membership) || membership.status === 'pending',
  )
}
