import { bankSimulations } from './bank.ts'
import { bigVenueSimulations } from './bigVenue.ts'
import { chargeSimulations } from './charges.ts'
import { guestSimulations } from './guests.ts'

export const serviceSimulations = [
  ...bankSimulations,
  ...bigVenueSimulations,
  ...chargeSimulations,
  ...guestSimulations,
]
