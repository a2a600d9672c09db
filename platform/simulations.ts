import { accountSimulations } from './account/simulations.ts'
import { fiscalSimulations } from './fiscal/simulations.ts'
import { messageSimulations } from './messages/simulations.ts'
import type { Simulation } from './server/simulation.ts'
import { troubles } from './server/troubles.ts'
import { bankSimulations } from './service/bank.ts'
import { bigVenueSimulations } from './service/bigVenue.ts'
import { chargeSimulations } from './service/charges.ts'
import { guestSimulations } from './service/guests.ts'
import { alertSimulations } from './shell/alerts.ts'
import { staffSimulations } from './staff/simulations.ts'
import { supportSimulations } from './support/simulations.ts'
import { venueSimulations } from './venue/simulations.ts'

export const simulations: Simulation[] = [
  ...troubles,
  ...accountSimulations,
  ...alertSimulations,
  ...bankSimulations,
  ...bigVenueSimulations,
  ...chargeSimulations,
  ...fiscalSimulations,
  ...guestSimulations,
  ...messageSimulations,
  ...staffSimulations,
  ...supportSimulations,
  ...venueSimulations,
]
