import { newId, newMembership, type User, type Venue } from '../server/world.ts'
import { demoPassword, demoPeople, type DemoPerson } from './people.ts'
import { demoVenues } from './venues.ts'

export function demoSeed(): { users: User[]; venues: Venue[] } {
  const venues = demoVenues()
  return { users: demoPeople.map((person) => userOf(person, venues)), venues }
}

function userOf(person: DemoPerson, venues: Venue[]): User {
  const { email, firstName, gender, works, founded = [] } = person
  const id = newId()
  const venueNamed = (name: string) => venues.filter((venue) => venue.name === name)
  for (const venue of founded.flatMap(venueNamed)) venue.founderId = id
  return {
    id,
    email,
    password: demoPassword,
    firstName,
    gender,
    phone: null,
    language: 'pl',
    isPlatformAdmin: person.isPlatformAdmin ?? false,
    isSupportConsultant: person.isSupportConsultant ?? false,
    memberships: Object.entries(works).flatMap(([name, role]) =>
      venueNamed(name).map((venue) => ({
        ...newMembership(venue, role),
        inTraining: person.inTraining ?? false,
        opensDay: person.opensDay ?? false,
      })),
    ),
  }
}
