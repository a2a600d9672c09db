import { runsVenue, type VenueRole } from '../../src/core/session/roles.ts'
import { stationsOf } from '../floor/stations.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'

/** The boards that each role works on; an owner or manager may look at another role's. */
const boards: Record<VenueRole, string[]> = {
  owner: ['sala', 'kitchen', 'bar', 'lada', 'kurier'],
  manager: ['sala', 'kitchen', 'bar', 'lada', 'kurier'],
  waiter: ['sala', 'lada'],
  kitchen: ['kitchen'],
  bar: ['bar'],
  courier: ['kurier'],
  supply: [],
}

export const deskEndpoints: Endpoint[] = [
  staff('GET', '/venue/my-desk', ({ venue, role, query }) => {
    const previews: VenueRole[] = runsVenue(role) ? ['waiter', 'kitchen', 'bar'] : []
    const tabs = boards[previews.find((preview) => preview === query.get('as')) ?? role]
    const stations = stationsOf(venue).filter(
      ({ kind, isActive }) => isActive && tabs.includes(kind),
    )
    return { tabs, stations, primary: tabs[0] ?? null }
  }),
]
