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
  expect(heard).toEqual([nameOf('waiter')])

  const answer = { native: true, lat: 52.2297, lng: 21.0122, accuracy: 12 }
  await call(`POST /venue/staff/locate/${data.requestId}/reply`, answer)
  const answers = await call(`GET /venue/staff/locate/${data.requestId}`)
  expect(answers.data).toMatchObject({ replies: [{ distanceM: 0, accuracyM: 12 }] })
})
