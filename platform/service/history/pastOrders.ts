import { stateOf, type Venue } from '../../server/world.ts'
import { firstGuestsOf, firstReceiptsOf } from '../seed/firstGuests.ts'
import { seedEarlierToday } from '../seed/earlierToday.ts'
import { seedYesterday } from '../seed/yesterday.ts'

/** Orders that were paid before the evening's own began. */
export const pastOrdersOf = stateOf((venue: Venue) => [
  ...seedYesterday(venue, firstReceiptsOf(venue)),
  ...firstGuestsOf(venue),
  ...seedEarlierToday(venue),
])
