import { sim, type Simulation } from '../server/simulation.ts'
import { rosterOf } from './roster.ts'

export const staffSimulations: Simulation[] = [
  /** Today's schedule was never published, or is now. */
  sim<{ on?: boolean; draftShifts?: number }>('/schedule-gap', ({ venue, body, publish }) => {
    const { on = true, draftShifts = 0 } = body
    rosterOf(venue).scheduleGap = on ? { draftShifts } : null
    publish('roster.changed')
  }),
]
