import type { FloorElement } from '../../src/floor/records.ts'
import { Refusal } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'

type Seat = { tableId?: string; barElementId?: string; stoolNo?: number }

/** Guests are never without the place at which their order stands: it goes once they have gone. */
export function checkNobodySits(venue: Venue, isConcerned: (seat: Seat) => boolean) {
  const seated = serviceOf(venue).sessions.filter(({ status }) => status === 'seated')
  if (seated.some(isConcerned)) throw new Refusal(409, 'TABLE_ALREADY_OPEN')
}

/** Whether the counter, as it is to be from now on, still has the stool. */
export function hasStool(counter: FloorElement, stoolNo = 0): boolean {
  const { type, barSeating, barCapacity = 0 } = counter
  return type === 'bar_counter' && barSeating === true && stoolNo <= barCapacity
}
