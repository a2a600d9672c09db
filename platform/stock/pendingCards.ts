import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** How many stock cards wait for somebody to say how much one package holds. */
const pendingCardsOf = stateOf((_venue: Venue) => ({ count: 0 }))

export const pendingCardEndpoints: Endpoint[] = [
  staff('GET', '/products/pending/count', ({ venue }) => pendingCardsOf(venue)),
]
