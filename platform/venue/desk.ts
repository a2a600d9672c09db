import { runsVenue, type VenueRole } from '../../src/core/session/roles.ts'
import { stationsOf } from '../floor/stations.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { channelsOf } from './channels.ts'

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

/** A food truck has no room to serve, and who sells nothing to go has nothing to hand out. */
function isUsed(venue: Venue, board: string): boolean {
  const does = channelsOf(venue)
  const delivers = does.salesChannels.includes('delivery') || does.aggregatorOrders
  const handsOut = delivers || does.salesChannels.some((channel) => channel !== 'dine_in')
  if (board === 'sala') return does.tableServiceEnabled || does.buffetEnabled
  if (board === 'kurier') return delivers
  return board !== 'lada' || handsOut || does.selfServiceEnabled
}

export const deskEndpoints: Endpoint[] = [
  staff('GET', '/venue/my-desk', ({ venue, role, query }) => {
    const previews: VenueRole[] = runsVenue(role) ? ['waiter', 'kitchen', 'bar'] : []
    const worksAs = previews.find((preview) => preview === query.get('as')) ?? role
    const tabs = boards[worksAs].filter((board) => isUsed(venue, board))
    const stations = stationsOf(venue).filter(
      ({ kind, isActive }) => isActive && tabs.includes(kind),
    )
    return { tabs, stations, primary: tabs[0] ?? null }
  }),
]
