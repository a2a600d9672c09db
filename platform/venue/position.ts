/**
 * Measures metres between two points in degrees and tells whether a point is complete.
 */
export interface Position {
  lat: number
  lng: number
}

const metresPerDegree = 111_320

/** Flat enough for the streets around a venue. */
export function metresBetween(a: Position, b: Position): number {
  const north = (a.lat - b.lat) * metresPerDegree
  // A degree of longitude shrinks with latitude: at 60° the cosine halves it to 55,660 m.
  const east = (a.lng - b.lng) * metresPerDegree * Math.cos((a.lat * Math.PI) / 180)
  return Math.hypot(north, east)
}

export function isPosition(value: Partial<Position>): value is Position {
  return Number.isFinite(value.lat) && Number.isFinite(value.lng)
}
