import { watch } from 'vue'
import { useAuthStore } from './auth'

/** Runs for whoever is signed in, and again as soon as another person or venue takes over. */
export function onEachSession(begin: () => unknown) {
  const auth = useAuthStore()
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (session) => session && begin(),
    { immediate: true },
  )
}
