import { readonly, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useAuthStore } from './auth'

/**
 * Counts how often somebody else, or somebody in another venue, went on with the page that was
 * open: from the list of people on a shared tablet, or because a session ended elsewhere.
 */
export function useHandovers() {
  const auth = useAuthStore()
  const route = useRoute()
  const handovers = ref(0)
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (now, before) => {
      // The sign-in page finds out by itself who works where.
      if (now && before && route.meta.requiresAuth) handovers.value++
    },
  )
  return readonly(handovers)
}
