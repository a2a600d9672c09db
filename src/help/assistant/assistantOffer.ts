import { apiCall } from '@/core/api/client'
import { personalChoice } from '@/core/session/personalChoice'
import { sameSession } from '@/core/session/sessionReset'
import { staffAskAvailable } from '../../components/staffPanels'

/** What was so last time, until the server says it: a button that came late would push the others. */
export function recallAssistantOffer() {
  staffAskAvailable.value = personalChoice('hasAssistant').read() === 'true'
}

/** Asks whether the assistant works for this person. */
export async function learnAssistantOffer() {
  const isSameSession = sameSession()
  const offer = await apiCall<{ available: boolean }>('/assistant', {
    silentBackground: true,
  }).catch(() => null)
  if (!isSameSession()) return
  staffAskAvailable.value = offer?.available ?? false
  if (offer) personalChoice('hasAssistant').save(String(offer.available))
}
