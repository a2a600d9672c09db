/*
 * Asks the configured geocoder for one match to a typed address; a network failure, a timeout or a
 * reply that isn't JSON rejects instead of giving null.
 */
import { runtimeConfig } from '@/core/config'
import type { MapPoint } from '@/components/map/openTileMap'

interface FoundPlace {
  lat: string
  lon: string
}

const patience = 10_000

/** Asks a public service where an address is; null when it doesn't know. */
export async function findAddress(address: string): Promise<MapPoint | null> {
  const query = new URLSearchParams({ format: 'json', limit: '1', q: address })
  const reply = await fetch(`${runtimeConfig().geocoder}/search?${query}`, {
    headers: { 'Accept-Language': 'pl' },
    signal: AbortSignal.timeout(patience),
  })
  const [place] = (await reply.json()) as FoundPlace[]
  // With no match `place` is undefined, and parsing '' gives NaN, which ends in null below.
  const [lat, lng] = [Number.parseFloat(place?.lat ?? ''), Number.parseFloat(place?.lon ?? '')]
  return Number.isFinite(lat) && Number.isFinite(lng) ? { lat, lng } : null
}
