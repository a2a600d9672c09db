import { withTimeout } from '@/core/withTimeout'
import type { Position } from './onSite'

type Located = Position | { error: 'denied' | 'off' }

/** Some devices never answer, and some people leave the question open. */
const patience = 16_000

/** Where the device is now, or why nobody can know. */
export async function locateOnce(): Promise<Located> {
  const position = new Promise<Located>((resolve) => {
    if (!navigator.geolocation) return resolve({ error: 'off' })
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude: lat, longitude: lng, accuracy } }) => resolve({ lat, lng, accuracy }),
      ({ code, PERMISSION_DENIED }) =>
        resolve({ error: code === PERMISSION_DENIED ? 'denied' : 'off' }),
      { enableHighAccuracy: true, timeout: 15_000, maximumAge: 30_000 },
    )
  })
  return (await withTimeout(position, patience)) ?? { error: 'off' }
}
