import { withTimeout } from '@/core/withTimeout'

export interface ReceiptGeo {
  lat: number
  lng: number
  /** Metres. */
  accuracy?: number
}

const keptFor = 60_000
const deviceTimeout = 4000
/** Some devices never answer at all. */
const giveUpAfter = 4500

let reading: { at: number; geo: ReceiptGeo | null } | undefined

/**
 * Where the device is, for venues that log it with every receipt. No payment waits long for it:
 * without a position it goes without one. A reading serves for a minute, a failed one too.
 */
export async function receiptGeo(enabled: boolean): Promise<ReceiptGeo | null> {
  if (!enabled) return null
  if (reading && Date.now() - reading.at < keptFor) return reading.geo
  const geo = (await withTimeout(readPosition(), giveUpAfter).catch(() => null)) ?? null
  reading = { at: Date.now(), geo }
  return geo
}

function readPosition(): Promise<ReceiptGeo | null> {
  return new Promise((resolve) => {
    if (!navigator.geolocation) return resolve(null)
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude: lat, longitude: lng, accuracy } }) =>
        resolve(Number.isFinite(accuracy) ? { lat, lng, accuracy } : { lat, lng }),
      () => resolve(null),
      { enableHighAccuracy: false, timeout: deviceTimeout, maximumAge: keptFor },
    )
  })
}
