/*
 * Plays a manager looking for a waiter while the waiter and somebody from the kitchen both have an
 * open event stream. The request may reach the waiter's stream alone, and one reply must then end
 * it.
 */
import { expect, test } from 'vitest'
import { nameOf } from '../seed/people.ts'
import { personAt } from '../account/people.ts'
import { startSession } from '../account/sessions.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

test('only the devices of the person who is looked for are asked where they are', async () => {
  const { world: base, call, signIn } = openBrowser()
  await signIn('manager')
  const world = worldAt(base)
  const waiter = personAt(world, 'waiter@demo.pl')
  const heard: string[] = []
  for (const user of [personAt(world, 'kitchen@demo.pl'), waiter]) {
    const session = startSession(world, user)
    world.events.subscribe({ session, send: () => heard.push(user.firstName), end: () => {} })
  }

  const { data } = await call<{ requestId: string }>(`POST /venue/staff/${waiter.id}/locate`)
  // The kitchen subscribed first, so a request sent to everybody would put that name in front and
  // fail here.
  expect(heard).toEqual([nameOf('waiter')])

  const progress = async () => (await call(`GET /venue/staff/locate/${data.requestId}`)).data
  expect(await progress()).toEqual({ open: true, replies: [] })
  const answer = { native: true, lat: 52.2297, lng: 21.0122, accuracy: 12 }
  const tablet = { 'User-Agent': 'Mozilla/5.0 (Linux; Android 13; SM-X200 Build/TP1A; wv)' }
  await call(`POST /venue/staff/locate/${data.requestId}/reply`, answer, tablet)
  // One stream was asked, so one reply closes the request before its time runs out. A distance of
  // 0 holds because the reply comes from the venue's own position.
  expect(await progress()).toMatchObject({
    open: false,
    replies: [{ distanceM: 0, accuracyM: 12, model: 'SM-X200' }],
  })
})
