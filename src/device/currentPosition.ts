import { withTimeout } from '@/core/withTimeout'

/** Some devices never answer, and some people leave the browser's question open. */
const graceForAnswer = 500

/**
 * Where the device is, at most a minute ago; null when it doesn't say so in time (ms). A precise
 * position is measured anew.
 */
export async function currentPosition(
  timeout: number,
  { precise = false } = {},
): Promise<GeolocationCoordinates | null> {
  const position = new Promise<GeolocationCoordinates | null>((resolve) => {
    if (!navigator.geolocation) return resolve(null)
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      () => resolve(null),
      { timeout, maximumAge: precise ? 0 : 60_000, enableHighAccuracy: precise },
    )
  })
  return (await withTimeout(position, timeout + graceForAnswer)) ?? null
}
