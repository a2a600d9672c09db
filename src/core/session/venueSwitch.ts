import { apiCall } from '../api/client'
import { outcomeUnknown } from '../api/errors'
import { keepReplyToken } from '../api/tokens'
import { useAuthStore } from './auth'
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

/** The same for those who go on with the page. Without an answer, the server says where they are. */
export async function moveToVenue(venueId: string) {
  const auth = useAuthStore()
  try {
    const { activeVenueId, venueRole } = await switchVenue(venueId)
    auth.setActiveVenue(activeVenueId, venueRole)
  } catch (error) {
    const isThere = outcomeUnknown(error) && (await auth.hydrateActiveVenue()) === venueId
    if (!isThere) throw error
  }
}
