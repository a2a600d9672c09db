import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { publishDays, withdrawPublication } from '../schedule/publications.ts'
import { businessDay } from '../venue/clock.ts'
import { presentMembers, workOf } from './roster.ts'

export const staffSimulations: Simulation[] = [
  /** Today's schedule was never published, or is now. */
  sim<{ on?: boolean }>('/schedule-gap', ({ venue, body: { on = true }, publish }) => {
    const today = businessDay(venue)
    if (on) withdrawPublication(venue, today)
    else publishDays(venue, today, today)
    publish('schedule.changed')
    publish('roster.changed')
  }),

  /** A tablet is to be lit up for one role, or for everybody. */
  sim<{ to?: string; kind?: string }>('/wake', ({ world, venue, body, publish }) => {
    const { to, ...alert } = body
    const people = presentMembers(world, venue).filter((one) => !to || workOf(one) === to)
    publish('staff.wake', {
      userIds: people.map(({ userId }) => userId),
      alert: { key: newId(), kind: 'call', table: '4', at: new Date().toISOString(), ...alert },
    })
  }),
]
