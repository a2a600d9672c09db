import { deviceFp, storeDeviceFp } from '@/core/api/device'

/**
 * Takes the browser's fingerprint, by which a venue that locks its devices knows this one again.
 * Tells whether there is a new one, so that the device reports itself once more.
 */
export async function loadDeviceFingerprint(): Promise<boolean> {
  if (deviceFp()) return false
  try {
    const { load } = await import('@fingerprintjs/fingerprintjs')
    // Left to itself, the library now and then reports its use to its makers.
    const { visitorId } = await (await load({ monitoring: false })).get()
    if (visitorId) storeDeviceFp(visitorId)
  } catch {
    // The server then knows the device by its key alone.
  }
  return Boolean(deviceFp())
}
