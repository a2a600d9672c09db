/*
 * Keeps each world's invitations and turns an accepted one into a membership. An invitation
 * carries its pending membership from the start; looking it up by token shows the role and venue,
 * and accepting gives the caller an active copy and uses the token up. Some invitations are there
 * from the beginning, and inviteTo adds more.
 */
import { sameInviteEmail } from '../../src/account/invitation/inviteEmail.ts'
import type { InvitationReply, InviteAcceptReply } from '../../src/account/invitation/records.ts'
import type { VenueRole } from '../../src/core/session/roles.ts'
import { account, open, Refusal, type Call, type Endpoint } from '../server/endpoint.ts'
import { renamePerson } from '../schedule/plannedTime.ts'
import {
  newId,
  newMembership,
  newVenue,
  stateOf,
  type Membership,
  type Venue,
  type World,
} from '../server/world.ts'
import { newEmployment } from '../staff/employment.ts'
import { businessDay } from '../venue/clock.ts'

interface Invitation {
  token: string
  email: string
  /** As whoever invited wrote it. */
  name: string
  /** What it will be when the person accepts; until then it waits. */
  membership: Membership
  /**
   * A used invitation stays on the list, but looking it up fails as if it had never been there.
   */
  used: boolean
}

function invite(token: string, email: string, role: VenueRole, venue: Venue): Invitation {
  // The status comes after the spread so that it overrides the one a new membership brings.
  const membership: Membership = { ...newMembership(venue, role), status: 'pending' }
  return { token, email, name: '', membership, used: false }
}

/** The mails on their way: their links are `/invite?token=` and the token. */
export const invitationsOf = stateOf((world: World): Invitation[] => {
  // The examples need two venues; a world with fewer starts without invitations.
  const [venue, otherVenue] = world.venues
  if (!venue || !otherVenue) return []
  // This venue is not among the world's venues yet. Accepting the owner's invitation puts it
  // there.
  const opening = { ...newVenue('Nowy lokal'), isNew: true, hasOpened: false }
  return [
    invite('new-waiter', 'new@demo.pl', 'waiter', venue),
    invite('first-job', 'none@demo.pl', 'waiter', otherVenue),
    invite('second-job', 'waiter@demo.pl', 'manager', otherVenue),
    invite('new-owner', 'opening@demo.pl', 'owner', opening),
    { ...invite('used', 'kitchen@demo.pl', 'kitchen', venue), used: true },
  ]
})

/** Somebody is to join the venue: the mail's link stands in `POST /sim/mail`. */
export function inviteTo(world: World, venue: Venue, email: string, role: VenueRole): Invitation {
  const invitation = invite(newId(), email, role, venue)
  const { membership } = invitation
  // The employment is set before anybody accepts, and counts from the venue's business day at the
  // time of inviting.
  membership.employment = newEmployment(role, { validFrom: businessDay(venue) })
  invitationsOf(world).push(invitation)
  return invitation
}

function invitationOf({ world, params }: Call): Invitation {
  const found = invitationsOf(world).find(({ token }) => token === params.token)
  if (!found || found.used) throw new Refusal(404, 'Invite not found or already used')
  return found
}

export const invitationEndpoints: Endpoint[] = [
  open('GET', '/invite/:token', (call): InvitationReply => {
    const {
      email,
      membership: { role, venue },
    } = invitationOf(call)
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
    const { email, membership } = invitation
    const { venue, role } = membership
    const { world, user } = call
    // Checked before the invitation is marked as used, so opening the link under another account
    // doesn't spend it.
    if (!sameInviteEmail(user.email, email)) throw new Refusal(403, 'Forbidden resource')
    invitation.used = true
    // Whoever accepts for a venue the world doesn't have yet becomes its founder, and a founder
    // can't delete their account.
    if (!world.venues.includes(venue)) {
      world.venues.push(venue)
      venue.founderId = user.id
    }
    // Drops an earlier membership in the same venue, so that the person has one there and not two.
    user.memberships = user.memberships.filter((one) => one.venue !== venue)
    // A copy, so the invitation's own membership stays pending.
    user.memberships.push({ ...membership, status: 'active' })
    renamePerson(venue, membership.id, user.id)
    return { venueId: venue.id, role }
  }),
]
