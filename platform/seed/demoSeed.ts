import { cashiersOf } from '../fiscal/cashiers.ts'
import { crewSeeds } from '../schedule/seed/crew.ts'
import { seedSchedule } from '../schedule/seed/seedSchedule.ts'
import { newId, newMembership, worksHere, type User, type Venue } from '../server/world.ts'
import { newEmployment } from '../staff/employment.ts'
import { noPosts, postsOf, type TodayPosts } from '../staff/posts.ts'
import { seedPastWork, seedPresence } from '../staff/seedAttendance.ts'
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
  for (const venue of venues) {
    for (const { firstName, id } of workersOf(venue, users)) cashiersOf(venue).set(firstName, id)
  }
  const [venue] = venues
  if (venue) seedCrew(venue, users)
  for (const sister of venues.slice(1)) seedPresence(sister, workersOf(sister, users))
  return { users, venues }
}

/** Who works where tonight. */
const postSeeds: Record<string, Partial<TodayPosts>> = {
  kitchen: { stationIds: ['kitchen-hot', 'kitchen-cold'] },
  bar: { stationIds: ['bar'] },
  waiter: { roomIds: ['sala', 'kominkowa'] },
  two: { roomIds: ['taras', 'bufet'] },
}

function accountOf({ email }: Pick<User, 'email'>): string {
  return email.replace('@demo.pl', '')
}

function workersOf(venue: Venue, users: User[]): User[] {
  return users.filter(({ memberships }) =>
    memberships.some((one) => one.venue === venue && worksHere(one)),
  )
}

/** The first venue's crew with its weeks; whoever has a shift today is at work, and so is the owner. */
function seedCrew(venue: Venue, users: User[]) {
  const people = new Map(users.map((user) => [accountOf(user), user]))
  seedSchedule(venue, people)
  seedPastWork(venue, people)
  for (const [account, posts] of Object.entries(postSeeds)) {
    const userId = people.get(account)?.id
    if (userId) postsOf(venue).set(userId, { ...noPosts, ...posts })
  }
  const isOff = (user: User) => crewSeeds[accountOf(user)]?.week.startsWith('-')
  seedPresence(
    venue,
    workersOf(venue, users).filter((user) => !isOff(user)),
  )
}

function userOf(person: DemoPerson, venues: Venue[]): User {
  const { email, firstName, gender, works, founded = [] } = person
  const id = newId()
  const { terms, skills } = crewSeeds[accountOf(person)] ?? {}
  const venueNamed = (name: string) => venues.filter((venue) => venue.name === name)
  for (const venue of founded.flatMap(venueNamed)) venue.founderId = id
  return {
    id,
    email,
    password: demoPassword,
    firstName,
    gender,
    phone: `+48 601 700 ${100 + demoPeople.indexOf(person)}`,
    language: 'pl',
    isPlatformAdmin: person.isPlatformAdmin ?? false,
    isSupportConsultant: person.isSupportConsultant ?? false,
    memberships: Object.entries(works).flatMap(([name, role]) =>
      venueNamed(name).map((venue) => ({
        ...newMembership(venue, role),
        trainingOnly: person.inTraining ?? false,
        opensDay: person.opensDay ?? false,
        employment: {
          ...newEmployment(role, ...(terms ?? [])),
          ...(skills && { skills: [...skills] }),
        },
      })),
    ),
  }
}
