/*
 * Plays a trainee through two browsers, one on the real world and one on the school that the
 * ticket's apiBase points to. It follows the ticket from issue to entry, then changes the language
 * in the school to show that the two worlds keep their people and sessions apart.
 */
import { expect, test } from 'vitest'
import type { MeReply, SignInReply } from '../../src/core/session/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

test('a ticket opens the training copy once, and nothing done there reaches the venue', async () => {
  const real = openBrowser()
  await real.signIn('trainee')
  const { data: me } = await real.call<MeReply>('GET /auth/me')
  expect(me).toMatchObject({ activeVenueId: null, trainingVenues: [{ venueName: 'Demo' }] })

  const { venueId } = me.trainingVenues[0] ?? {}
  const { data: ticket } = await real.call<{ apiBase: string }>('POST /train/ticket', { venueId })
  const school = openBrowser({ world: new URL(ticket.apiBase).pathname })
  const { data: entry } = await school.call<SignInReply>('POST /train/enter', ticket)
  expect(entry).toMatchObject({ activeVenueId: venueId, venueRole: 'waiter' })
  // The first entry has used the ticket up, so the same one is refused although its minute isn't
  // over.
  const again = await school.call('POST /train/enter', ticket)
  expect(again).toMatchObject({ status: 401, error: 'TRAIN_TICKET_INVALID' })

  const trainee = { Authorization: `Bearer ${entry.token}` }
  await school.call('POST /auth/language', { lang: 'de' }, trainee)
  const { data: there } = await school.call('GET /auth/me', undefined, trainee)
  expect(there).toMatchObject({ user: { language: 'de' }, trainingVenues: [] })
  expect((await real.call('GET /auth/me')).data).toMatchObject({ user: { language: 'pl' } })
  // A token from the school means nothing to the real world.
  expect(await real.call('GET /auth/me', undefined, trainee)).toMatchObject({ status: 401 })
})
