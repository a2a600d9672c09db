/*
 * Checks the edge of the fence: 100 metres plus the reported accuracy, of which at most 50 count.
 */
import { expect, test } from 'vitest'
import { isOnSite } from './onSite'

const venue = { lat: 52.23, lng: 21.01, radiusM: 100, toleranceMaxM: 50 }
/** So many metres north of the venue. */
const at = (metres: number, accuracy: number) => {
  // A degree of latitude is about 111,195 metres on the earth radius that `isOnSite` uses.
  return { lat: venue.lat + metres / 111_195, lng: venue.lng, accuracy }
}

test.each([
  [at(130, 40), true],
  [at(130, 20), false],
  [at(149, 500), true],
  [at(151, 500), false],
  [at(99, NaN), true],
  [at(101, NaN), false],
])('%o', (position, onSite) => {
  expect(isOnSite(venue, position)).toBe(onSite)
})
