import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { clearDeviceFp } from '@/core/api/device'
import { liveChannel } from '@/core/live/channel'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { loadDeviceFingerprint } from '@/device/deviceFingerprint'

/**
 * Begins and ends what belongs to a session: the live stream, the account read anew, this device
 * made known to the venue. A session restored from the device begins like a sign-in.
 */
export function useLiveSession() {
  const auth = useAuthStore()
  const router = useRouter()

  // The stream belongs to one person in one venue.
  onEachSession(() => {
    liveChannel.disconnect()
    liveChannel.connect()
  })
  watch(
    () => auth.isLoggedIn,
    (signedIn) => {
      if (!signedIn) return liveChannel.disconnect()
      void auth.hydrateActiveVenue()
      void reportDevice(router.currentRoute.value.path)
    },
    { immediate: true },
  )
}

/** People may see their own schedule on any phone, so that page tells the venue of no device. */
async function reportDevice(path: string) {
  if (isOwnSchedule(path)) return
  try {
    const { lock } = await touchDevice()
    if (!lock) clearDeviceFp()
    else if (await loadDeviceFingerprint()) await touchDevice()
  } catch {
    // A device that may not work here hears of it with its first request.
  }
}

function touchDevice() {
  return apiCall<{ lock?: boolean }>('/venue/devices/touch', { method: 'POST', silentHours: true })
}

export function isOwnSchedule(path: string): boolean {
  return path === '/me' || path.startsWith('/me/')
}
