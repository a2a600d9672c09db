/*
 * Plays the consultants' side of the support line: starting a session, following a person and
 * offering a time. Each simulation changes the state that the venue's own support endpoints read,
 * then publishes an event.
 */
import { personAt } from '../account/people.ts'
import { Refusal } from '../server/endpoint.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { supportLineOf } from './supportLine.ts'

/** What the platform's consultants do. */
export const supportSimulations: Simulation[] = [
  sim<{ supportName?: string; email?: string }>(
    '/support/start',
    ({ world, venue, body, publish }) => {
      const { supportName = 'Wiktor', email } = body
      // With an email the session belongs to that person, otherwise to a fresh id.
      const userId = email ? personAt(world, email).id : newId()
      const session = { id: newId(), userId, supportName, following: null }
      supportLineOf(venue).sessions.push(session)
      publish('support.started')
      return session
    },
  ),

  sim<{ email?: string }>('/support/follow', ({ world, venue, body, publish }) => {
    const following = personAt(world, body.email ?? 'waiter@demo.pl').id
    for (const session of supportLineOf(venue).sessions) {
      session.following = following
      publish('support.follow', { id: session.id, following })
    }
  }),

  /** The consultants offer a time for the consultation that the venue has asked for. */
  sim<{ at?: string }>('/support/schedule', ({ venue, body, publish }) => {
    const { request } = supportLineOf(venue)
    if (!request) throw new Refusal(404, 'SUPPORT_REQUEST_GONE')
    // An hour from now unless a time is given. Setting it turns the request from 'waiting' to
    // 'scheduled'; a later call replaces the offer.
    request.scheduledAt = body.at ?? new Date(Date.now() + 3_600_000).toISOString()
    publish('support.request')
  }),
]
