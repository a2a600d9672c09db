import type { FloorElement, FloorRoom, FloorTable } from '../../src/floor/records.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { settingsOf } from '../venue/settings.ts'
import { seedFloor, type FloorPlan } from './seed.ts'

/** The venue's rooms with everything that stands in them. A new owner begins with none. */
export const floorOf = stateOf((venue: Venue): FloorPlan =>
  venue.isNew ? { rooms: [], tables: [], elements: [] } : seedFloor(),
)

/** The buffet's own room is there as long as the venue has a buffet. */
export function roomsOf(venue: Venue): FloorRoom[] {
  const isActive = settingsOf(venue).buffetEnabled === true
  return floorOf(venue).rooms.map((room) => (room.kind === 'buffet' ? { ...room, isActive } : room))
}

/** Where guests are served at their tables today. */
export function diningRoomsOf(venue: Venue): FloorRoom[] {
  return floorOf(venue).rooms.filter(({ isActive, kind }) => isActive && kind !== 'buffet')
}

export function roomNameOf(venue: Venue, table: FloorTable): string {
  return floorOf(venue).rooms.find(({ id }) => id === table.roomId)?.name ?? ''
}

export function tableById(venue: Venue, id: string): FloorTable | undefined {
  return floorOf(venue).tables.find((table) => table.id === id)
}

export function tableByLabel(venue: Venue, label: string): FloorTable | undefined {
  return floorOf(venue).tables.find((table) => table.label === label)
}

/** Counters with stools that guests are served at. */
export function barsOf(venue: Venue): FloorElement[] {
  return floorOf(venue).elements.filter(
    ({ type, barSeating }) => type === 'bar_counter' && barSeating,
  )
}
