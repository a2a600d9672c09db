import { staff, type Endpoint } from '../server/endpoint.ts'
import { visitsBetween } from '../stats/book/visits.ts'
import { unitsSold } from '../stats/menuClasses.ts'
import { lastDays } from '../stats/period.ts'
import { isOnCard } from './menu.ts'

export const favouriteEndpoints: Endpoint[] = [
  /** What guests ordered most in the last month, the very first first. */
  staff('GET', '/menu/frequent', ({ venue }) => {
    const { from, to } = lastDays(venue, 30)
    return [...unitsSold(visitsBetween(venue, from, to))]
      .filter(([id]) => isOnCard(venue, id))
      .sort(([, a], [, b]) => b - a)
      .map(([id]) => id)
  }),
]
