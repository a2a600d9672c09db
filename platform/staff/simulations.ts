import { sim, type Simulation } from '../server/simulation.ts'
import { rosterOf } from './roster.ts'

export const staffSimulations: Simulation[] = [
  /** Today's schedule was never published; without a number it has been. */
  sim<{ draftShifts?: number }>('/schedule-gap', ({ venue, body, publish }) => {
    const { draftShifts } = body
    rosterOf(venue).scheduleGap = draftShifts === undefined ? null : { draftShifts }
    publish('roster.changed')
  }),
]
