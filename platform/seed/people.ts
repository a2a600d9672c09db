/*
 * Lists the people of the demo with their roles in each venue. Those written out in full come
 * first, and `crewOf` expands short rows into the rest, so that `allPeople` holds both kinds in
 * one shape. The seed makes one user of each entry, and the order of the list decides their phone
 * numbers.
 */
import type { VenueRole } from '../../src/core/session/roles.ts'
import { idOf } from './idOf.ts'

/**
 * The seed finds venues by comparing these strings with their names, so the spelling has to be the
 * same in both places.
 */
export type DemoVenue = 'Demo' | 'Demo nad Wisłą' | 'Demo w parku'

/** The password of every demo account. */
export const demoPassword = 'morenta1'

export interface DemoPerson {
  email: string
  /**
   * Cashiers are registered under this name, so it has to be unique among the workers of one
   * venue.
   */
  firstName: string
  gender: 'male' | 'female'
  /** What they are in each venue; the first one is where they start. */
  works: Partial<Record<DemoVenue, VenueRole>>
  /** The venues that are theirs. */
  founded?: DemoVenue[]
  isPlatformAdmin?: boolean
  isSupportConsultant?: boolean
  /** Holds the key to the venue; owners always do. */
  opensDay?: boolean
  /** Has to practise before the first shift. */
  inTraining?: boolean
}

/** Everybody who can sign in, for the start message and the README. */
export const demoPeople: DemoPerson[] = [
  {
    email: 'owner@demo.pl',
    firstName: 'Olga',
    gender: 'female',
    works: { Demo: 'owner' },
    founded: ['Demo'],
  },
  {
    email: 'manager@demo.pl',
    firstName: 'Marek',
    gender: 'male',
    works: { Demo: 'manager' },
    opensDay: true,
  },
  { email: 'waiter@demo.pl', firstName: 'Kasia', gender: 'female', works: { Demo: 'waiter' } },
  { email: 'kitchen@demo.pl', firstName: 'Piotr', gender: 'male', works: { Demo: 'kitchen' } },
  { email: 'bar@demo.pl', firstName: 'Basia', gender: 'female', works: { Demo: 'bar' } },
  { email: 'supply@demo.pl', firstName: 'Zenon', gender: 'male', works: { Demo: 'supply' } },
  { email: 'courier@demo.pl', firstName: 'Kuba', gender: 'male', works: { Demo: 'courier' } },
  {
    email: 'two@demo.pl',
    firstName: 'Ewa',
    gender: 'female',
    works: { Demo: 'waiter', 'Demo nad Wisłą': 'waiter' },
    opensDay: true,
  },
  { email: 'none@demo.pl', firstName: 'Nina', gender: 'female', works: {} },
  {
    email: 'founder@demo.pl',
    firstName: 'Feliks',
    gender: 'male',
    works: { 'Demo nad Wisłą': 'owner', 'Demo w parku': 'owner' },
    founded: ['Demo nad Wisłą', 'Demo w parku'],
  },
  {
    email: 'trainee@demo.pl',
    firstName: 'Tosia',
    gender: 'female',
    works: { Demo: 'waiter' },
    inTraining: true,
  },
  {
    email: 'admin@demo.pl',
    firstName: 'Adam',
    gender: 'male',
    works: { Demo: 'manager', 'Demo nad Wisłą': 'manager' },
    isPlatformAdmin: true,
  },
  {
    email: 'support@demo.pl',
    firstName: 'Sylwia',
    gender: 'female',
    works: {},
    isSupportConsultant: true,
  },
  { email: 'rider@demo.pl', firstName: 'Iga', gender: 'female', works: { Demo: 'courier' } },
  { email: 'cook@demo.pl', firstName: 'Wojtek', gender: 'male', works: { Demo: 'kitchen' } },
  { email: 'apprentice@demo.pl', firstName: 'Hania', gender: 'female', works: { Demo: 'kitchen' } },
]

/**
 * Each row becomes a person with one role in one venue and no flags, so whoever needs more has to
 * be written out in full.
 */
function crewOf(
  venue: DemoVenue,
  crew: [firstName: string, gender: DemoPerson['gender'], role: VenueRole][],
): DemoPerson[] {
  return crew.map(([firstName, gender, role]) => {
    return { email: `${idOf(firstName)}@demo.pl`, firstName, gender, works: { [venue]: role } }
  })
}

/** Everybody who works in the demo, also those of whom its visitors needn't know. */
export const allPeople: DemoPerson[] = [
  ...demoPeople,
  ...crewOf('Demo nad Wisłą', [
    ['Zosia', 'female', 'waiter'],
    ['Michał', 'male', 'waiter'],
    ['Lena', 'female', 'waiter'],
    ['Daniel', 'male', 'bar'],
    ['Hubert', 'male', 'kitchen'],
    ['Grażyna', 'female', 'kitchen'],
    ['Jacek', 'male', 'kitchen'],
  ]),
  ...crewOf('Demo w parku', [
    ['Agata', 'female', 'waiter'],
    ['Tomek', 'male', 'waiter'],
    ['Oskar', 'male', 'waiter'],
    ['Maja', 'female', 'bar'],
    ['Irena', 'female', 'kitchen'],
    ['Borys', 'male', 'kitchen'],
    ['Wanda', 'female', 'kitchen'],
  ]),
]

/** The first name of "waiter@demo.pl". */
export function nameOf(account: string): string {
  // Searches the crews too, so "michal" gives "Michał". The account has to come without its
  // domain.
  const person = allPeople.find(({ email }) => email === `${account}@demo.pl`)
  // A mistyped account stops the caller at once instead of passing on an undefined name.
  if (!person) throw new Error(`Nobody signs in as ${account}`)
  return person.firstName
}
