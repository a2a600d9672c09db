import { stateOf, type Venue } from '../server/world.ts'

/** A buffet or catering service that the day before left unfinished. */
export interface CarriedService {
  id: string
  name: string
  time: string
}

/** Whether the crew is at work: somebody with the right to it opens and closes each day. */
export interface WorkingDay {
  open: boolean
  openedAt: Date
  openedByName: string
  carriedOpen: CarriedService[]
}

const shiftSoFar = 5 * 3_600_000

export const workingDayOf = stateOf((_venue: Venue): WorkingDay => ({
  open: true,
  openedAt: new Date(Date.now() - shiftSoFar),
  openedByName: 'Marek',
  carriedOpen: [],
}))
