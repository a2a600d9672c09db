import { watch } from 'vue'
import { useAuthStore } from './auth'

/**
 * Runs for whoever is signed in, and again as soon as another person or venue takes over, or an
 * expired training goes on: what was asked before that was refused.
 */
export function onEachSession(begin: () => unknown) {
  const auth = useAuthStore()
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId, auth.renewals].join(),
    (session) => session && begin(),
    { immediate: true },
  )
}
