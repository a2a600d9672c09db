import type { SessionOrder } from '../../src/waiter/records.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { stateOf, type Venue } from '../server/world.ts'

type Charges = Pick<SessionOrder, 'serviceChargePct' | 'tipQuickAmounts'>

/** What guests pay beside their dishes: a charge for the service, or a tip of their own will. */
export const chargesOf = stateOf((_venue: Venue): Charges => ({
  serviceChargePct: 0,
  tipQuickAmounts: [5, 10, 20],
}))

export const chargeSimulations: Simulation[] = [
  sim<Partial<Charges>>('/charges', ({ venue, body, publish }) => {
    Object.assign(chargesOf(venue), body)
    publish('session.changed')
  }),
]
