import { onScopeDispose, watch } from 'vue'
import { apiCall } from '@/core/api/client'

const sendAtMostEvery = 20_000
let lastAttempt = -Infinity

/** Tells the venue and the guest where the courier is. What couldn't be sent is old news soon. */
function postCourierPosition(lat: number, lng: number) {
  if (Date.now() - lastAttempt < sendAtMostEvery) return
  lastAttempt = Date.now()
  const options = { method: 'POST', body: { lat, lng }, silentBackground: true, onlyOnce: true }
  apiCall('/delivery/position', options).catch(() => undefined)
}

/** Follows the device while the calling component is there, and tells where it is while `wanted`. */
export function useCourierPosition(wanted: () => boolean) {
  const { geolocation } = navigator
  if (!geolocation) return
  /** A courier who waits at the counter doesn't move, so that nothing new is heard of the device. */
  let latest: GeolocationCoordinates | undefined

  function tell() {
    if (latest && wanted()) postCourierPosition(latest.latitude, latest.longitude)
  }

  const id = geolocation.watchPosition(
    ({ coords }) => {
      latest = coords
      tell()
    },
    () => undefined,
    { enableHighAccuracy: true, maximumAge: 15_000 },
  )
  watch(wanted, tell)
  onScopeDispose(() => geolocation.clearWatch(id))
}
