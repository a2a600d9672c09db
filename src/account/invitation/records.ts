import type { VenueRole } from '@/core/session/roles'

/** What somebody is invited to. */
export interface InvitationReply {
  /** "owner" for the first owner of a new venue. */
  role: VenueRole
  /** The address that the invitation was sent to. */
  email: string
  venueName: string
  /** The venue has no name yet. */
  generic: boolean
  /** An account with this address exists already. */
  accountExists: boolean
}

export interface InviteAcceptReply {
  venueId?: string
  role?: VenueRole
}
