import { computed } from 'vue'
import { useMoney } from '@/core/i18n/useMoney'
import { useAuthStore } from '@/core/session/auth'
import { venueTimeZone } from '@/core/time/venueTime'
import type { VenueWriting } from './tableTexts'

export function useVenueWriting() {
  const auth = useAuthStore()
  const { currency } = useMoney()
  return computed<VenueWriting>(() => ({
    currency: currency.value,
    timeZone: venueTimeZone(auth.venueTimezone),
  }))
}
