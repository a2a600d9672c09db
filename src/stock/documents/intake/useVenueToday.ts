import { computed, ref, type ComputedRef } from 'vue'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'

/** The calendar day on the venue's wall, wherever this device thinks it is. */
export function useVenueToday(): ComputedRef<string> {
  const auth = useAuthStore()
  const now = ref(Date.now())
  repeatEvery(30_000, () => (now.value = Date.now()))
  return computed(() => venueDay(now.value, venueTimeZone(auth.venueTimezone)))
}

export type VenueToday = ReturnType<typeof useVenueToday>
