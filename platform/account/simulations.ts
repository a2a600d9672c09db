import { mailedPackages } from '../books/packages.ts'
import { shiftLinks } from '../schedule/shiftLink.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { worldAt } from '../server/worlds.ts'
import { clockIn, leave } from '../staff/attendance.ts'
import { invitationsOf } from './invitations.ts'
import { resetTokensOf } from './passwords.ts'
import { personAt } from './people.ts'
import { startSession, tokenOf, tokenRenewalOf } from './sessions.ts'

/** What people do away from the application: read their mail, clock in, visit the public site. */
export const accountSimulations: Simulation[] = [
  sim('/mail', ({ world }) => [
    ...[...resetTokensOf(world)].map(([token, { email }]) => ({
      email,
      link: `/auth/reset?token=${token}`,
    })),
    ...shiftLinks(world),
    ...mailedPackages(world),
    ...invitationsOf(world).map(({ token, email }) => ({ email, link: `/invite?token=${token}` })),
  ]),

  sim<{ email?: string; out?: boolean }>('/clock-in', ({ world, venue, body }) => {
    const { id } = personAt(world, body.email ?? 'waiter@demo.pl')
    if (body.out) leave(venue, id)
    else clockIn(venue, id)
  }),

  sim('/session-token', ({ world }) => {
    tokenRenewalOf(world).due = true
  }),

  /** Where the public site points its frame to show the application on a slot of its own. */
  sim<{ slot?: number }>('/demonstration', ({ body: { slot = 1 } }) => {
    const world = worldAt(`/_s/${slot}`)
    const session = startSession(world, personAt(world, 'owner@demo.pl'))
    const { user, venueId } = session
    const handOff = { slot, token: tokenOf(world, session), uid: user.id, lang: 'pl', venueId }
    return { link: `/#morenta-demo=${Buffer.from(JSON.stringify(handOff)).toString('base64url')}` }
  }),
]
