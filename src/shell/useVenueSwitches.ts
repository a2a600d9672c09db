import { watch } from 'vue'
import { loadVenueChannels, resetVenueChannels, venueChannels } from '@/core/session/channels'
import { useAuthStore } from '@/core/session/auth'
import { setOnboardingDone } from './screenCatalogue'

/** Keeps what the venue does and has in step with the venue that the person works in. */
export function useVenueSwitches() {
  const auth = useAuthStore()
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (signedIn) => {
      if (!signedIn) return
      resetVenueChannels()
      void loadVenueChannels()
    },
    { immediate: true },
  )
  watch(() => venueChannels.value.onboardingDone, setOnboardingDone, { immediate: true })
}
