import { newVenue, type Venue } from '../server/world.ts'
import type { DemoVenue } from './people.ts'

const positions: Record<DemoVenue, Venue['position']> = {
  Demo: { lat: 52.2297, lng: 21.0122 },
  'Demo nad Wisłą': { lat: 52.2405, lng: 21.0289 },
  'Demo w parku': { lat: 52.2152, lng: 21.0353 },
}

/** The venue that the demo accounts work in comes first. */
export function demoVenues(): Venue[] {
  return Object.entries(positions).map(([name, position]) => newVenue(name, position))
}
