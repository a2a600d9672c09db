/*
 * Checks credentials, registers new people and turns either into a session whose token goes back
 * in the reply. Login passes through personWith first, while registration adds the user itself;
 * both end in signIn, which starts the session, has the browser remember it and builds the reply.
 * Users and failure counts belong to the world of the call. Training builds its reply with
 * signInReply too, from a session that it has started on its own.
 */
import type { Registration, SignInReply } from '../../src/core/session/records.ts'
import { open, Refusal, type Call, type Endpoint } from '../server/endpoint.ts'
import { choiceOf, textOf } from '../server/inputs.ts'
import { newId, stateOf, type User, type World } from '../server/world.ts'
import { newPassword, passwordMinLength } from './passwords.ts'
import {
  forgetBrowser,
  rememberInBrowser,
  startSession,
  tokenOf,
  workplaceOf,
  type Session,
} from './sessions.ts'

export interface Credentials {
  email: string
  password: string
}

const allowedFailures = 10
const failurePause = 15 * 60_000

/** Wrong passwords by address, so that nobody can try them all. */
const failuresOf = stateOf((_world: World) => new Map<string, { count: number; last: number }>())

/** The person whom these credentials belong to. */
export function personWith({ world, body }: Call<Credentials>): User {
  const email = textOf(body.email, 'LOGIN_ERROR').toLowerCase()
  const password = textOf(body.password, 'LOGIN_ERROR')
  const failures = failuresOf(world)
  const before = failures.get(email)
  // Failures count only while the last one is under 15 minutes old; after that the count starts
  // again from 0. A refused attempt doesn't touch the entry, so the pause runs from the tenth
  // wrong password, and until it ends even the right one gets 429.
  const recent = before && Date.now() - before.last < failurePause ? before.count : 0
  if (recent >= allowedFailures) throw new Refusal(429, 'TOO_MANY_ATTEMPTS')

  const user = world.users.find((one) => one.email === email)
  // An unknown address and a wrong password give the same answer and are both counted, so the
  // reply doesn't tell which it was.
  if (!user || user.password !== password) {
    failures.set(email, { count: recent + 1, last: Date.now() })
    throw new Refusal(401, 'LOGIN_ERROR')
  }
  failures.delete(email)
  return user
}

export function signInReply(world: World, session: Session): SignInReply {
  return {
    user: { id: session.user.id },
    activeVenueId: session.venueId,
    venueRole: workplaceOf(session)?.role ?? null,
    token: tokenOf(world, session),
    trainingVenues: trainingVenues(session.user),
  }
}

/** Where somebody has to practise before they may work there. */
export function trainingVenues(user: User) {
  return user.memberships
    .filter(({ status, trainingOnly }) => status === 'active' && trainingOnly)
    .map(({ venue }) => ({ venueId: venue.id, venueName: venue.name, voluntary: false }))
}

function signIn(call: Call, user: User): SignInReply {
  const session = startSession(call.world, user)
  rememberInBrowser(call, session, true)
  return signInReply(call.world, session)
}

export const signInEndpoints: Endpoint[] = [
  open('GET', '/health', ({ world }) => ({ db: world.faults.database })),

  open('GET', '/auth/policy', () => ({ passwordMinLength })),

  open<Credentials>('POST', '/auth/login', (call) => signIn(call, personWith(call))),

  open<Registration>('POST', '/auth/register', (call) => {
    const { world, headers, body } = call
    const email = textOf(body.email, 'EMAIL_INVALID').toLowerCase()
    // Asks for one or more characters on both sides of an @ and no whitespace; a domain without a
    // dot passes.
    if (!/^\S+@\S+$/.test(email)) throw new Refusal(400, 'EMAIL_INVALID')
    // Addresses are stored in lower case and personWith lowers its input too, so "Ann@x" and
    // "ann@x" are one account.
    if (world.users.some((user) => user.email === email)) throw new Refusal(409, 'EMAIL_TAKEN')
    const user: User = {
      id: newId(),
      email,
      password: newPassword(body.password),
      firstName: textOf(body.firstName, 'FIRST_NAME_TOO_SHORT'),
      gender: choiceOf(body.gender, ['male', 'female'], 'GENDER_REQUIRED'),
      phone: null,
      // The language that they have signed up in.
      language: headers.get('Accept-Language'),
      isPlatformAdmin: false,
      isSupportConsultant: false,
      memberships: [],
    }
    // Added only once the whole record is built, so input that is refused on the way leaves no
    // half-made user behind.
    world.users.push(user)
    return signIn(call, user)
  }),

  open('POST', '/auth/logout', (call) => forgetBrowser(call)),
]
