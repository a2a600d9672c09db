/*
 * Gathers the floor's routes into one list, reads first, then the editing of plan and structure.
 * Asking for elements without a room id matches no room.
 */
import { staff, type Endpoint } from '../server/endpoint.ts'
import { diningRoomsOf, floorOf } from './plan.ts'
import { planEditingEndpoints } from './planEditing.ts'
import { structureEndpoints } from './structure.ts'

export const floorEndpoints: Endpoint[] = [
  staff('GET', '/venue/my-workplace', ({ venue }) => ({ rooms: diningRoomsOf(venue) })),

  staff('GET', '/floor/elements', ({ venue, query }) =>
    floorOf(venue).elements.filter(({ roomId }) => roomId === query.get('roomId')),
  ),

  ...planEditingEndpoints,
  ...structureEndpoints,
]
