import { apiCall } from '@/core/api/client'
import { deviceKey, isNative } from '@/core/api/device'
import { onLive } from '@/core/live/onLive'
import { locateOnce } from './locateOnce'

/** Answers a manager who looks for the venue's devices, until the returned function is called. */
export function watchStaffLocate(): () => void {
  return onLive<{ requestId?: string; from?: string } | undefined>(
    'staff.locate',
    async ({ requestId, from } = {}) => {
      if (!requestId || from === deviceKey()) return
      const body = isNative()
        ? { native: true, ...(await locateOnce()) }
        : { native: false, error: 'unsupported' }
      const path = `/venue/staff/locate/${requestId}/reply`
      // Whoever asked sees that this device said nothing.
      await apiCall(path, { method: 'POST', body, silentBackground: true }).catch(() => undefined)
    },
  )
}
