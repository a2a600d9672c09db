import { apiCall } from '@/core/api/client'
import { sameSession } from '@/core/session/sessionReset'
import { staffAskAvailable } from '../../components/staffPanels'

/** Asks whether the assistant works for this person. */
export async function learnAssistantOffer() {
  const isSameSession = sameSession()
  const offer = await apiCall<{ available: boolean }>('/assistant', {
    silentBackground: true,
  }).catch(() => null)
  if (isSameSession()) staffAskAvailable.value = offer?.available ?? false
}
