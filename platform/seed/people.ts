import type { VenueRole } from '../../src/core/session/roles.ts'
import { newId, type Membership, type User, type Venue } from '../server/world.ts'

/** The password of every demo account. */
export const demoPassword = 'morenta1'

interface DemoPerson {
  email: string
  firstName: string
  gender: 'male' | 'female'
  /** Roles in the demo venue and, where there is one, in the second. */
  roles: VenueRole[]
}

/** Everybody who can sign in at the demo venue, for the start message and the README. */
export const demoPeople: DemoPerson[] = [
  { email: 'owner@demo.pl', firstName: 'Olga', gender: 'female', roles: ['owner'] },
  { email: 'manager@demo.pl', firstName: 'Marek', gender: 'male', roles: ['manager'] },
  { email: 'waiter@demo.pl', firstName: 'Kasia', gender: 'female', roles: ['waiter'] },
  { email: 'kitchen@demo.pl', firstName: 'Piotr', gender: 'male', roles: ['kitchen'] },
  { email: 'bar@demo.pl', firstName: 'Basia', gender: 'female', roles: ['bar'] },
  { email: 'supply@demo.pl', firstName: 'Zenon', gender: 'male', roles: ['supply'] },
  { email: 'courier@demo.pl', firstName: 'Kuba', gender: 'male', roles: ['courier'] },
  { email: 'two@demo.pl', firstName: 'Ewa', gender: 'female', roles: ['waiter', 'waiter'] },
  { email: 'none@demo.pl', firstName: 'Nina', gender: 'female', roles: [] },
]

export function demoSeed(): { users: User[]; venues: Venue[] } {
  const venues = ['Demo', 'Demo nad Wisłą'].map((name) => ({
    id: newId(),
    name,
    timeZone: 'Europe/Warsaw',
  }))
  const users = demoPeople.map(({ roles, ...person }) => ({
    ...person,
    id: newId(),
    password: demoPassword,
    phone: null,
    language: null,
    isPlatformAdmin: false,
    isSupportConsultant: false,
    memberships: venues.flatMap((venue, index): Membership[] => {
      const role = roles[index]
      return role ? [{ venue, role, extraRoles: [], inTraining: false }] : []
    }),
  }))
  return { users, venues }
}
