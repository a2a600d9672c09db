/*
 * Answers health, password policy, sign-in, identity and sign-out requests. Signing in checks the
 * credentials, starts a session, ties it to the browser's cookie and also returns a signed token,
 * so later requests can be recognised by either.
 */
import { account, open, Refusal, type Call, type Endpoint } from '../server/endpoint.ts'
import type { User } from '../server/world.ts'
import { forgetBrowser, rememberInBrowser, signedIn, startSession, tokenOf } from './sessions.ts'

interface Credentials {
  email: string
  password: string
}

function personWith(call: Call<Credentials>): User {
  const { email, password } = call.body
  // Just the typed address is lowered, so a stored one has to be in lower case to be found.
  const user = call.world.users.find((one) => one.email === email.toLowerCase())
  // An unknown address and a wrong password get the same answer.
  if (!user || user.password !== password) throw new Refusal(401, 'LOGIN_ERROR')
  return user
}

export const authEndpoints: Endpoint[] = [
  open('GET', '/health', ({ world }) => ({ db: world.faults.database })),

  open('GET', '/auth/policy', () => ({ passwordMinLength: 8 })),

  open<Credentials>('POST', '/auth/login', (call) => {
    const session = startSession(call.world, personWith(call))
    rememberInBrowser(call, session, true)
    const { user, venueId } = session
    // With no venue in the session nothing matches, and the role is null.
    const venueRole = user.memberships.find(({ venue }) => venue.id === venueId)?.role ?? null
    return {
      user: { id: user.id },
      activeVenueId: venueId,
      venueRole,
      token: tokenOf(call.world, session),
      trainingVenues: [],
    }
  }),

  account('GET', '/auth/me', (call) => {
    // Refuses with 401 when there is no session. A person without a workplace still gets a reply,
    // with nulls for the venue.
    const { user, venue, role } = signedIn(call)
    return {
      user: { id: user.id, email: user.email, firstName: user.firstName, language: user.language },
      activeVenueId: venue?.id ?? null,
      venueRole: role ?? null,
      venueName: venue?.name ?? null,
    }
  }),

  open('POST', '/auth/logout', (call) => forgetBrowser(call)),
]
