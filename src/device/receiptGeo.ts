import { currentPosition } from './currentPosition'

interface ReceiptGeo {
  lat: number
  lng: number
  /** Metres. */
  accuracy?: number
}

const keptFor = 60_000
const patience = 4000

let reading: { at: number; geo: ReceiptGeo | null } | undefined

/**
 * Where the device is, for venues that log it with every receipt. No payment waits long for it:
 * without a position it goes without one. A reading serves for a minute, a failed one too.
 */
export async function receiptGeo(enabled: boolean): Promise<ReceiptGeo | null> {
  if (!enabled) return null
  if (reading && Date.now() - reading.at < keptFor) return reading.geo
  const geo = await readGeo().catch(() => null)
  reading = { at: Date.now(), geo }
  return geo
}

async function readGeo(): Promise<ReceiptGeo | null> {
  const position = await currentPosition(patience)
  if (!position) return null
  const { latitude: lat, longitude: lng, accuracy } = position
  return Number.isFinite(accuracy) ? { lat, lng, accuracy } : { lat, lng }
}
