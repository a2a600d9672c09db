import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import type { HoursStatus } from './records'

/** Whether the venue is open by its hours. The last known state stays when it can't be asked. */
export function useHoursStatus() {
  const status = shallowRef<HoursStatus>()

  async function refreshStatus() {
    const now = await apiCall<HoursStatus>('/venue/hours/status').catch(() => undefined)
    status.value = now ?? status.value
  }

  onLive('hours.changed', refreshStatus)
  // No event tells that the doors open or close as planned.
  repeatEvery(60_000, refreshStatus)
  return { status, refreshStatus }
}
