/*
 * Builds the users and venues that a demo world starts with. Venues come first, because
 * memberships hold the venue objects themselves and making a founder's user writes `founderId`
 * into them. The shared delivery, the cashiers, the shifts and the attendance follow, since they
 * look people up by these memberships and founders. The first venue gets a schedule, past work and
 * posts, the others unplanned work and presence.
 */
import { cashiersOf } from '../fiscal/cashiers.ts'
import { crewSeeds } from '../schedule/seed/crew.ts'
import { seedSchedule, type People } from '../schedule/seed/seedSchedule.ts'
import { newId, newMembership, worksHere, type User, type Venue } from '../server/world.ts'
import { newEmployment } from '../staff/employment.ts'
import { noPosts, postsOf, type TodayPosts } from '../staff/posts.ts'
import { seedPastWork, seedPresence, seedUnplannedWork } from '../staff/seedAttendance.ts'
import { ordersOf } from '../stock/orders/book.ts'
import { sharedDelivery } from '../stock/orders/seed.ts'
import { allPeople, demoPassword, type DemoPerson } from './people.ts'
import { demoVenues } from './venues.ts'

export function demoSeed(): { users: User[]; venues: Venue[] } {
  const venues = demoVenues()
  const users = allPeople.map((person) => userOf(person, venues))
  for (const venue of venues) {
    // Needs the `founderId` that `userOf` has set by now.
    const sister = venues.find((one) => one !== venue && one.founderId === venue.founderId)
    // Of two venues with one founder only the earlier gets the delivery: "Demo nad Wisłą" finds
    // "Demo w parku" after it, while the latter finds its sister before it and adds nothing.
    if (sister && venues.indexOf(sister) > venues.indexOf(venue)) {
      ordersOf(venue).push(sharedDelivery(sister))
    }
  }
  for (const venue of venues) {
    for (const { firstName, id } of workersOf(venue, users)) cashiersOf(venue).set(firstName, id)
  }
  const [venue, ...others] = venues
  if (venue) seedCrew(venue, users)
  for (const other of others) {
    seedUnplannedWork(other, peopleOf(other, users))
    seedPresence(other, workersToday(other, users))
  }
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

/** Whoever mainly works in this venue. */
function peopleOf(venue: Venue, users: User[]): People {
  const own = users.filter(({ memberships }) => memberships[0]?.venue === venue)
  return new Map(own.map((user) => [accountOf(user), user]))
}

/** Whoever has a shift today, and the owner. */
function workersToday(venue: Venue, users: User[]): User[] {
  // A leading "-" in `week` leaves somebody out. Whoever has no entry in `crewSeeds` stays in.
  return workersOf(venue, users).filter((user) => !crewSeeds[accountOf(user)]?.week.startsWith('-'))
}

/** The first venue's crew with its weeks and its posts tonight. */
function seedCrew(venue: Venue, users: User[]) {
  const people = peopleOf(venue, users)
  seedSchedule(venue, people)
  seedPastWork(venue, people)
  for (const [account, posts] of Object.entries(postSeeds)) {
    const userId = people.get(account)?.id
    // `noPosts` goes first, so that it fills whatever the seed doesn't name.
    if (userId) postsOf(venue).set(userId, { ...noPosts, ...posts })
  }
  seedPresence(venue, workersToday(venue, users))
}

function userOf(person: DemoPerson, venues: Venue[]): User {
  const { email, firstName, gender, works, founded = [] } = person
  const id = newId()
  const { terms, skills } = crewSeeds[accountOf(person)] ?? {}
  const venueNamed = (name: string) => venues.filter((venue) => venue.name === name)
  for (const venue of founded.flatMap(venueNamed)) venue.founderId = id
  // The phone number comes from the place in `allPeople`, found by identity, so `person` has to be
  // an object of that very list.
  return {
    id,
    email,
    password: demoPassword,
    firstName,
    gender,
    phone: `+48 601 700 ${100 + allPeople.indexOf(person)}`,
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
