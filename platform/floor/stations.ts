import type { Station, StationKind } from '../../src/station/records.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** Where the venue's dishes and drinks are made. */
export const stationsOf = stateOf((_venue: Venue): Station[] => [
  { id: 'kitchen-hot', name: 'Kuchnia gorąca', kind: 'kitchen', isActive: true },
  { id: 'kitchen-cold', name: 'Kuchnia zimna', kind: 'kitchen', isActive: true },
  { id: 'bar', name: 'Bar', kind: 'bar', isActive: true },
])

/** Whether something is made in the kitchen or at the bar; nowhere without a station. */
export function stationKind(venue: Venue, stationId: string | null): StationKind | undefined {
  return stationsOf(venue).find((station) => station.id === stationId)?.kind
}
