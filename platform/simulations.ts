/*
 * Joins the simulations of all these areas into one list. Each area defines its own and exports
 * them as an array; this module adds no behaviour. A new area has to be both imported and spread
 * here, or its simulations are absent from the list.
 */
import { accountSimulations } from './account/simulations.ts'
import { fiscalSimulations } from './fiscal/simulations.ts'
import { kioskSimulations } from './offers/kiosks.ts'
import { menuSimulations } from './menu/editing/import.ts'
import { messageSimulations } from './messages/simulations.ts'
import { bookingSimulations } from './reservations/simulations.ts'
import type { Simulation } from './server/simulation.ts'
import { troubles } from './server/troubles.ts'
import { serviceSimulations } from './service/simulations.ts'
import { alertSimulations } from './shell/alerts.ts'
import { staffSimulations } from './staff/simulations.ts'
import { supportSimulations } from './help/simulations.ts'
import { takeoutSimulations } from './takeout/simulations.ts'
import { venueSimulations } from './venue/simulations.ts'

/**
 * The list is built once, when the module loads, with the troubles at its head.
 */
export const simulations: Simulation[] = [
  ...troubles,
  ...accountSimulations,
  ...alertSimulations,
  ...bookingSimulations,
  ...fiscalSimulations,
  ...kioskSimulations,
  ...menuSimulations,
  ...messageSimulations,
  ...serviceSimulations,
  ...staffSimulations,
  ...supportSimulations,
  ...takeoutSimulations,
  ...venueSimulations,
]
