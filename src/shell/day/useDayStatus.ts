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

/** In front of the button that ends the day, people wait for the last guests to leave. */
export function useDayInSight(isInSight: () => boolean) {
  watch(isInSight, (inSight) => inSight && loadDayPresence())
  onLive('session.changed', () => isInSight() && loadDayPresence(), { debounce: 400 })
}
