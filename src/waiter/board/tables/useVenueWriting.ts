import { computed } from 'vue'
import { useMoney } from '@/core/i18n/useMoney'
import { useAuthStore } from '@/core/session/auth'
import { venueTimeZone } from '@/core/time/venueTime'
import type { VenueWriting } from './tableTexts'

export function useVenueWriting() {
  const auth = useAuthStore()
  const { currency } = useMoney()
  // Mostly the device's own, so that nothing is drawn again once the venue's is known.
  const timeZone = computed(() => venueTimeZone(auth.venueTimezone))
  return computed<VenueWriting>(() => ({ currency: currency.value, timeZone: timeZone.value }))
}
