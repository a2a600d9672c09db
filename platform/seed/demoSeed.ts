import { newId, newMembership, type User, type Venue } from '../server/world.ts'
import { ordersOf } from '../stock/orders/book.ts'
import { sharedDelivery } from '../stock/orders/seed.ts'
import { demoPassword, demoPeople, type DemoPerson } from './people.ts'
import { demoVenues } from './venues.ts'

export function demoSeed(): { users: User[]; venues: Venue[] } {
  const venues = demoVenues()
  const users = demoPeople.map((person) => userOf(person, venues))
  for (const venue of venues) {
    const sister = venues.find((one) => one !== venue && one.founderId === venue.founderId)
    if (sister && venues.indexOf(sister) > venues.indexOf(venue)) {
      ordersOf(venue).push(sharedDelivery(sister))
    }
  }
  return { users, venues }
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
        status: person.inTraining ? 'training' : 'active',
        opensDay: person.opensDay ?? false,
      })),
    ),
  }
}
