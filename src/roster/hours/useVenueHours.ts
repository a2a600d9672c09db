import { ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { onEachSession } from '@/core/session/onEachSession'
import type { HoursStatus, OpeningHours } from '@/venue/hours/records'
import { hourBounds, type HourBounds } from './hourBounds'

/** From when until when the venue is open today; without an answer nobody misses it. */
export function useVenueHours() {
  const bounds = ref<HourBounds>({})
  onEachSession(async () => {
    try {
      const [{ weekday }, { weekly }] = await Promise.all([
        apiCall<HoursStatus>('/venue/hours/status'),
        apiCall<OpeningHours>('/venue/hours'),
      ])
      bounds.value = hourBounds(weekly, weekday)
    } catch {
      bounds.value = {}
    }
  })
  return bounds
}
