import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { presentMembers, rosterOf } from './roster.ts'

export const staffSimulations: Simulation[] = [
  /** Today's schedule was never published, or is now. */
  sim<{ on?: boolean; draftShifts?: number }>('/schedule-gap', ({ venue, body, publish }) => {
    const { on = true, draftShifts = 0 } = body
    rosterOf(venue).scheduleGap = on ? { draftShifts } : null
    publish('roster.changed')
  }),

  /** A tablet is to be lit up for one role, or for everybody. */
  sim<{ to?: string; kind?: string }>('/wake', ({ world, venue, body, publish }) => {
    const { to, ...alert } = body
    const people = presentMembers(world, venue).filter(({ role }) => !to || role === to)
    publish('staff.wake', {
      userIds: people.map(({ userId }) => userId),
      alert: { key: newId(), kind: 'call', table: '4', at: new Date().toISOString(), ...alert },
    })
  }),
]
