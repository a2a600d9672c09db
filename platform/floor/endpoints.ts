import { staff, type Endpoint } from '../server/endpoint.ts'
import { floorOf } from './plan.ts'
import { reservationEndpoints } from './reservations.ts'
import { reservationSettingsEndpoints } from './reservationSettings.ts'

export const floorEndpoints: Endpoint[] = [
  staff('GET', '/venue/my-workplace', ({ venue }) => ({
    rooms: floorOf(venue).rooms.filter(({ isActive }) => isActive),
  })),

  staff('GET', '/floor/elements', ({ venue, query }) =>
    floorOf(venue).elements.filter(({ roomId }) => roomId === query.get('roomId')),
  ),

  ...reservationEndpoints,
  ...reservationSettingsEndpoints,
]
