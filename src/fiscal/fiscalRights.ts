import type { useAuthStore } from '@/core/session/auth'
import { runsVenue, type VenueRole } from '@/core/session/roles'

type Person = Pick<ReturnType<typeof useAuthStore>, 'venueRole' | 'isPlatformAdmin'>

const cashiers: readonly (VenueRole | null)[] = ['owner', 'manager', 'bar', 'waiter']

export function takesMoney({ venueRole }: Pick<Person, 'venueRole'>): boolean {
  return cashiers.includes(venueRole)
}

/** Corrects receipts, orders reports and decides when a backup till is used. */
export function managesReceipts({ venueRole, isPlatformAdmin }: Person): boolean {
  return runsVenue(venueRole) || isPlatformAdmin
}

export function opensReceipts(person: Person): boolean {
  return takesMoney(person) || person.isPlatformAdmin
}

/** A cook stands nearest to some printers, and can at least close the cover. */
export function hearsOfFailedReceipts(person: Person): boolean {
  return opensReceipts(person) || person.venueRole === 'kitchen'
}
