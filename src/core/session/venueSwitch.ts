import { apiCall } from '../api/client'
import { keepReplyToken } from '../api/tokens'
import type { VenueRole } from './roles'

interface MyVenue {
  venue: { id: string; name: string }
  role: VenueRole
}

interface SwitchVenueReply {
  activeVenueId: string
  venueRole: VenueRole
  token?: string
}

/** The venues in which this person works. */
export function listMyVenues(): Promise<MyVenue[]> {
  return apiCall<MyVenue[]>('/venues')
}

/** Makes another venue the active one. The caller loads the application anew. */
export async function switchVenue(venueId: string): Promise<SwitchVenueReply> {
  const body = { venueId }
  return keepReplyToken(
    await apiCall<SwitchVenueReply>('/auth/active-venue', { method: 'POST', body }),
  )
}
