/** What a person can be in a venue, in the order in which lists show them. */
export const venueRoles = [
  'owner',
  'manager',
  'kitchen',
  'bar',
  'waiter',
  'supply',
  'courier',
] as const

export type VenueRole = (typeof venueRoles)[number]

export function isVenueRole(value: unknown): value is VenueRole {
  return venueRoles.includes(value as VenueRole)
}

export const roleLabels = {
  owner: 'ROLE_OWNER',
  manager: 'ROLE_MANAGER',
  kitchen: 'ROLE_KITCHEN',
  bar: 'ROLE_BAR',
  waiter: 'ROLE_WAITER',
  supply: 'ROLE_SUPPLY',
  courier: 'ROLE_COURIER',
} as const satisfies Record<VenueRole, string>

/** Who gets about by voice; everybody else has a handful of screens. */
export const voiceNavRoles: readonly (VenueRole | null)[] = ['owner', 'manager', 'supply']

/** Owners and managers decide what the others only work with. */
export function runsVenue(role: VenueRole | null | undefined): boolean {
  return role === 'owner' || role === 'manager'
}

const homes: Record<VenueRole, string> = {
  owner: '/owner',
  manager: '/manager',
  kitchen: '/desk',
  bar: '/desk',
  waiter: '/desk',
  courier: '/courier',
  supply: '/supply',
}

/** The page on which a role's day begins; null without a role. */
export function roleHomeRoute(role: string | null | undefined): string | null {
  return isVenueRole(role) ? homes[role] : null
}
