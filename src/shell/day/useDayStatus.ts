import { watch } from 'vue'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { loadDayPresence } from './dayPresence'
import { loadTakeoutState } from './serviceHours'

/** Keeps the state of the working day current for everybody who is signed in. */
export function useDayStatus() {
  const auth = useAuthStore()
  watch(
    () => [auth.isLoggedIn, auth.userId, auth.activeVenueId, auth.venueRole, auth.venueOpen],
    () => {
      if (auth.isLoggedIn) void loadDayPresence()
    },
    { immediate: true },
  )
  onLive(['presence.changed', 'reconnected'], () => {
    if (!auth.isLoggedIn) return
    void loadDayPresence()
    void loadTakeoutState()
  })
}
