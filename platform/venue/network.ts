import type { StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { channelsOf } from './channels.ts'

/** The other venues of the same owner; all others for a venue that was told to be in a network. */
export function sistersOf({ world, venue }: Pick<StaffCall, 'world' | 'venue'>): Venue[] {
  const isTold = channelsOf(venue).inNetwork
  const isSister = ({ founderId }: Venue) => founderId !== null && founderId === venue.founderId
  return world.venues.filter((one) => one !== venue && (isTold || isSister(one)))
}
