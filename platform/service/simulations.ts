/*
 * Joins the simulations of bank, big venue, charges and guests into one list, in that order.
 */
import { bankSimulations } from './payment/bank.ts'
import { bigVenueSimulations } from '../seed/bigVenue.ts'
import { chargeSimulations } from './payment/charges.ts'
import { guestSimulations } from './guests/guests.ts'

export const serviceSimulations = [
  ...bankSimulations,
  ...bigVenueSimulations,
  ...chargeSimulations,
  ...guestSimulations,
]
