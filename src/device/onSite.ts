import type { VenueChannels } from '@/core/session/channels'

type Geofence = NonNullable<VenueChannels['staffGeofence']>

export interface Position {
  lat: number
  lng: number
  /** Radius in metres within which the device surely is. */
  accuracy: number
}

const earthRadius = 6_371_000

/** Whether a device is at the venue, as far as it can know where it is. */
export function isOnSite(
  { lat, lng, radiusM, toleranceMaxM }: Geofence,
  position: Position,
): boolean {
  const accuracy = Number.isFinite(position.accuracy) ? Math.max(0, position.accuracy) : 0
  const tolerance = Math.min(accuracy, toleranceMaxM)
  return distance({ lat, lng }, position) <= radiusM + tolerance
}

/** Metres along the ground. */
function distance(from: Pick<Position, 'lat' | 'lng'>, to: Pick<Position, 'lat' | 'lng'>): number {
  const chord =
    Math.sin(radians(to.lat - from.lat) / 2) ** 2 +
    Math.cos(radians(from.lat)) *
      Math.cos(radians(to.lat)) *
      Math.sin(radians(to.lng - from.lng) / 2) ** 2
  return 2 * earthRadius * Math.asin(Math.min(1, Math.sqrt(chord)))
}

function radians(degrees: number): number {
  return (degrees * Math.PI) / 180
}
