import { stateOf, type Membership, type Venue } from '../server/world.ts'
import { venueTime } from './clock.ts'

/** A buffet or catering service that is on. */
export interface RunningService {
  id: string
  name: string
  /** Prepared dishes whose leftovers nobody has written down yet. */
  openRows?: number
}

/** A service that the day before left unfinished. */
interface CarriedService {
  id: string
  name: string
  time: string
}

/** Whether the crew is at work: somebody with the key opens each day and closes it. */
export interface WorkingDay {
  open: boolean
  openedAt: Date
  openedByName: string
  /** When the last one ended. */
  closedAt?: Date
  carriedOpen: CarriedService[]
}

/** Some hours ago, but never yesterday, whenever the demo evening is looked at. */
function openedToday(venue: Venue): Date {
  const [hours = 0, minutes = 0] = venueTime(venue).split(':').map(Number)
  return new Date(Date.now() - Math.min(5 * 60, hours * 60 + minutes) * 60_000)
}

export const workingDayOf = stateOf((venue: Venue): WorkingDay => ({
  open: !venue.isNew,
  openedAt: openedToday(venue),
  openedByName: 'Marek',
  carriedOpen: [],
}))

/** May open the day and close it; managers only when the owner trusts them with the key. */
export function holdsKey({ role, opensDay }: Membership): boolean {
  return role === 'owner' || opensDay
}
