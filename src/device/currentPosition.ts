import { withTimeout } from '@/core/withTimeout'

/** Some devices never answer, and some people leave the browser's question open. */
const graceForAnswer = 500

/** Where the device is, at most a minute ago; null when it doesn't say so in time (ms). */
export async function currentPosition(timeout: number): Promise<GeolocationCoordinates | null> {
  const position = new Promise<GeolocationCoordinates | null>((resolve) => {
    if (!navigator.geolocation) return resolve(null)
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      () => resolve(null),
      { timeout, maximumAge: 60_000 },
    )
  })
  return (await withTimeout(position, timeout + graceForAnswer)) ?? null
}
