/*
 * Keeps the shared flag for the assistant in step with who is signed in and at which venue, asking
 * the server anew at each change.
 */
import { watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { sameSession } from '@/core/session/sessionReset'
import { staffAskAvailable } from '../../staffPanels'

/** Asks whether the assistant works for whoever signs in, or moves to another venue. */
export function useAssistantOffer() {
  const auth = useAuthStore()
  // Joined into a string, the ids are compared by value; a fresh array would count as a change
  // each time.
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (signedIn) => {
      staffAskAvailable.value = false
      if (signedIn) void learnAssistantOffer()
    },
    { immediate: true },
  )
}

/**
 * A failed request counts as no offer, and a reply from an ended session changes nothing.
 */
export async function learnAssistantOffer() {
  const isSameSession = sameSession()
  const offer = await apiCall<{ available: boolean }>('/assistant', {
    silentHours: true,
  }).catch(() => null)
  if (isSameSession()) staffAskAvailable.value = offer?.available ?? false
}
