/*
 * Turns the place stored on a session into labels and a number of seats. A satAt kept on the
 * session comes before the floor plan, so a closed session keeps the names it ended with.
 */
import { floorOf, roomNameOf, tableById } from '../../floor/plan.ts'
import type { Venue } from '../../server/world.ts'
import type { TableSession } from '../records.ts'

type Place = Pick<TableSession, 'tableId' | 'barElementId' | 'stoolNo' | 'satAt'>

export interface PlaceNames {
  tableLabel?: string
  roomName?: string
  barLabel?: string
  stoolNo?: number
}

/** Where a party sits, in the words that tickets and lists use. */
export function placeOf(
  venue: Venue,
  { tableId, barElementId, stoolNo, satAt }: Place,
): PlaceNames {
  if (satAt) return satAt
  const table = tableId ? tableById(venue, tableId) : undefined
  if (table) return { tableLabel: table.label, roomName: roomNameOf(venue, table) }
  const bar = floorOf(venue).elements.find(({ id }) => id === barElementId)
  return bar ? { barLabel: bar.label, stoolNo } : {}
}

export function seatsAt(venue: Venue, { tableId }: Place): number {
  // A bar stool, an unknown table and a capacity of 0 all count as one seat.
  return (tableId && tableById(venue, tableId)?.maxCapacity) || 1
}
