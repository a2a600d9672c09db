/*
 * Turns the venue's tip settings into what an order shows its guests, and lets a simulation change
 * those settings. Nothing is kept here: both directions go through the settings.
 */
import type { SessionOrder } from '../../../src/waiter/records.ts'
import { sim, type Simulation } from '../../server/simulation.ts'
import type { Venue } from '../../server/world.ts'
import { changeSettings, settingsOf } from '../../venue/settings.ts'

type Charges = Pick<SessionOrder, 'serviceChargePct' | 'tipQuickAmounts'>

/** What guests pay beside their dishes: a charge for the service, or a tip of their own will. */
export function chargesOf(venue: Venue): Charges {
  const { tipEnabled, tipForced, tipDefaultPercent, tipAmounts } = settingsOf(venue)
  // The default of 10 stands in only for a percentage that isn't set; a set 0 stays 0.
  return {
    serviceChargePct: tipEnabled && tipForced ? (tipDefaultPercent ?? 10) : 0,
    tipQuickAmounts: (tipEnabled && tipAmounts) || [],
  }
}

export const chargeSimulations: Simulation[] = [
  sim<Partial<Charges>>('/charges', ({ venue, body, publish }) => {
    const { serviceChargePct: percent, tipQuickAmounts } = body
    // What the body leaves out stays as it was. A percentage of 12.5 forces the charge, while 0 is
    // stored and ends the forcing.
    changeSettings(venue, {
      tipEnabled: true,
      ...(percent !== undefined && { tipForced: percent > 0, tipDefaultPercent: percent }),
      ...(tipQuickAmounts && { tipAmounts: tipQuickAmounts }),
    })
    publish('session.changed')
  }),
]
