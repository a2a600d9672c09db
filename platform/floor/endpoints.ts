import { staff, type Endpoint } from '../server/endpoint.ts'
import { floorOf } from './plan.ts'
import { planEditingEndpoints } from './planEditing.ts'
import { reservationEndpoints } from './reservations.ts'
import { reservationSettingsEndpoints } from './reservationSettings.ts'
import { structureEndpoints } from './structure.ts'

export const floorEndpoints: Endpoint[] = [
  staff('GET', '/venue/my-workplace', ({ venue }) => ({
    rooms: floorOf(venue).rooms.filter(({ isActive, kind }) => isActive && kind !== 'buffet'),
  })),

  staff('GET', '/floor/elements', ({ venue, query }) =>
    floorOf(venue).elements.filter(({ roomId }) => roomId === query.get('roomId')),
  ),

  ...planEditingEndpoints,
  ...structureEndpoints,
  ...reservationEndpoints,
  ...reservationSettingsEndpoints,
]
