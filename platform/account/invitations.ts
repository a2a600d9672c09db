import { sameInviteEmail } from '../../src/account/invitation/inviteEmail.ts'
import type { InvitationReply, InviteAcceptReply } from '../../src/account/invitation/records.ts'
import type { VenueRole } from '../../src/core/session/roles.ts'
import { account, open, Refusal, type Call, type Endpoint } from '../server/endpoint.ts'
import { newMembership, newVenue, stateOf, type Venue, type World } from '../server/world.ts'

export interface Invitation {
  token: string
  email: string
  role: VenueRole
  venue: Venue
  used: boolean
}

function invite(token: string, email: string, role: VenueRole, venue: Venue): Invitation {
  return { token, email, role, venue, used: false }
}

/** The mails on their way: their links are `/invite?token=` and the token. */
export const invitationsOf = stateOf((world: World): Invitation[] => {
  const [venue, otherVenue] = world.venues
  if (!venue || !otherVenue) return []
  const opening = { ...newVenue('Nowy lokal'), isNew: true, hasOpened: false }
  return [
    invite('new-waiter', 'new@demo.pl', 'waiter', venue),
    invite('first-job', 'none@demo.pl', 'waiter', otherVenue),
    invite('second-job', 'waiter@demo.pl', 'manager', otherVenue),
    invite('new-owner', 'opening@demo.pl', 'owner', opening),
    { ...invite('used', 'kitchen@demo.pl', 'kitchen', venue), used: true },
  ]
})

function invitationOf({ world, params }: Call): Invitation {
  const found = invitationsOf(world).find(({ token }) => token === params.token)
  if (!found || found.used) throw new Refusal(404, 'Invite not found or already used')
  return found
}

export const invitationEndpoints: Endpoint[] = [
  open('GET', '/invite/:token', (call): InvitationReply => {
    const { email, role, venue } = invitationOf(call)
    return {
      role,
      email,
      venueName: venue.name,
      generic: venue.isNew,
      accountExists: call.world.users.some((user) => user.email === email),
    }
  }),

  account('POST', '/invite/:token/accept', (call): InviteAcceptReply => {
    const invitation = invitationOf(call)
    const { email, role, venue } = invitation
    const { world, user } = call
    if (!sameInviteEmail(user.email, email)) throw new Refusal(403, 'Forbidden resource')
    invitation.used = true
    if (!world.venues.includes(venue)) {
      world.venues.push(venue)
      venue.founderId = user.id
    }
    user.memberships = user.memberships.filter((membership) => membership.venue !== venue)
    user.memberships.push(newMembership(venue, role))
    return { venueId: venue.id, role }
  }),
]
