import { runsVenue, type VenueRole } from '../../src/core/session/roles.ts'
import { staffWho, type StaffCall } from '../server/endpoint.ts'

export const owners = staffWho(({ role }) => role === 'owner')

/** Owners and managers. */
export const management = staffWho(({ role }) => runsVenue(role))

/** For the store room: who runs the venue, and supply staff, also those who are it beside their work. */
export const stockKeepers = staffWho(keepsStock)

/** Cooks take in what farmers bring, too. */
export const goodsReceivers = staffWho((call) => hasRole(call, 'kitchen') || keepsStock(call))

export function keepsStock(call: Pick<StaffCall, 'role' | 'workplace'>): boolean {
  return runsVenue(call.role) || hasRole(call, 'supply')
}

export function hasRole({ workplace }: Pick<StaffCall, 'workplace'>, role: VenueRole): boolean {
  return workplace.role === role || workplace.extraRoles.includes(role)
}
