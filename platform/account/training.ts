/*
 * Lets people practise in a second world, the school, that belongs to a real one and has its own
 * base address. A ticket is issued in the real world but stored with the school, because the call
 * that redeems it arrives there. Each issue first copies users and venues over, so the person is
 * already known when they enter. Entering trades the ticket for a session in the school.
 */
import { account, open, Refusal, type Endpoint } from '../server/endpoint.ts'
import { cashiersOf } from '../fiscal/cashiers.ts'
import { newId, stateOf, World, type User, type Venue } from '../server/world.ts'
import { openWorld } from '../server/worlds.ts'
import { arrive } from '../staff/attendance.ts'
import { endAllSessions, startSession } from './sessions.ts'
import { signInReply } from './signIn.ts'

interface Ticket {
  userId: string
  venueId: string
  expires: number
}

const ticketLife = 60_000

/** The world in which a venue's people practise: a copy at a base address of its own. */
const schoolOf = stateOf((world: World) =>
  openWorld(new World(world.base ? `${world.base}-train` : '/_train', [], [])),
)

const ticketsOf = stateOf((_school: World) => new Map<string, Ticket>())

/** Brings the school up to date with everybody who works in the real venues. */
function copyPeople(from: World, school: World) {
  // A venue is copied once and then reused, so what trainees did there outlasts later updates. The
  // copy keeps the venue's id, which is how tickets and memberships find it, and it is shallow:
  // nested objects are shared with the original.
  const venueCopy = (venue: Venue): Venue => {
    const known = school.venues.find(({ id }) => id === venue.id)
    if (known) return known
    const copy = { ...venue }
    school.venues.push(copy)
    return copy
  }
  for (const person of from.users) {
    // Inside the school nobody is marked as a trainee, and trainingRole, where there is one, takes
    // the place of the real role.
    const memberships = person.memberships.map((membership) => ({
      ...membership,
      venue: venueCopy(membership.venue),
      trainingOnly: false,
      role: membership.trainingRole ?? membership.role,
    }))
    const copy: User = { ...person, memberships }
    const known = school.users.find(({ id }) => id === person.id)
    // Updating in place keeps the same user object for whoever already holds it, while its fields,
    // language included, go back to the real ones.
    if (known) Object.assign(known, copy)
    else school.users.push(copy)
    // Everybody plays along, so that trainees have colleagues to write to.
    for (const { venue } of memberships) {
      arrive(venue, person.id, { inSource: 'venue' })
      cashiersOf(venue).set(person.firstName, person.id)
    }
  }
}

/** Whoever is signed out everywhere doesn't go on practising either. */
export function endTraining(world: World, { id }: User) {
  const school = schoolOf(world)
  const pupil = school.users.find((one) => one.id === id)
  if (!pupil) return
  // The update changes the pupil's record in place, so the reference found above still points to
  // the school's own user.
  copyPeople(world, school)
  endAllSessions(school, pupil)
}

export const trainingEndpoints: Endpoint[] = [
  account<{ venueId: string }>('POST', '/train/ticket', ({ world, origin, user, body }) => {
    const isMember = user.memberships.some(
      ({ venue, status }) => venue.id === body.venueId && status === 'active',
    )
    if (!isMember) {
      throw new Refusal(403, 'Not an active member of this venue')
    }
    const school = schoolOf(world)
    // Must come before the ticket is handed out: /train/enter looks the person up among the
    // school's users and refuses anyone it can't find.
    copyPeople(world, school)
    const ticket = newId()
    const expires = Date.now() + ticketLife
    ticketsOf(school).set(ticket, { userId: user.id, venueId: body.venueId, expires })
    return { ticket, apiBase: origin + school.base }
  }),

  open<{ ticket: string }>('POST', '/train/enter', ({ world: school, body }) => {
    const tickets = ticketsOf(school)
    const ticket = tickets.get(body.ticket)
    // Taken out before any check, so a ticket works once at most, and an expired one is gone after
    // the first try.
    tickets.delete(body.ticket)
    const user = school.users.find(({ id }) => id === ticket?.userId)
    if (!ticket || !user || ticket.expires < Date.now()) {
      throw new Refusal(401, 'TRAIN_TICKET_INVALID')
    }
    const session = startSession(school, user)
    // The ticket decides the venue, whatever startSession has picked, and it has to be set before
    // the reply is built from the session.
    session.venueId = ticket.venueId
    session.venueChosen = true
    return signInReply(school, session)
  }),
]
