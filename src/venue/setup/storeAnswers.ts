import { apiCall } from '@/core/api/client'
import { loadVenueChannels, resetVenueChannels } from '@/core/session/channels'
import type { VenueSettings } from '../records'
import type { markedSteps } from '../start/records'

/** Changes the venue's record. Menus and further steps show at once what it has begun to sell. */
export async function changeVenue(change: Partial<VenueSettings>) {
  await apiCall('/venue', { method: 'PATCH', body: change })
  resetVenueChannels()
  await loadVenueChannels()
}

/** Ticks a step off on the list of what is left before opening. */
export async function markStep(step: (typeof markedSteps)[number]) {
  await apiCall('/venue/onboarding/mark', { method: 'POST', body: { step } })
}
