import { expect, test } from 'vitest'
import type { MeReply } from '../../src/core/session/records.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

test('only the devices of the person who is looked for are asked where they are', async () => {
  const manager = openBrowser()
  const waiter = openBrowser({ world: manager.world })
  await manager.signIn('manager')
  await waiter.signIn('waiter')

  const heard: string[] = []
  const people = await Promise.all(
    [manager, waiter].map(async ({ call }) => (await call<MeReply>('GET /auth/me')).data),
  )
  for (const { user, activeVenueId: venueId } of people) {
    const send = () => heard.push(user.firstName)
    worldAt(manager.world).events.subscribe({ userId: user.id, venueId, send, end: () => {} })
  }
  const { id } = people[1]?.user ?? {}
  const { data } = await manager.call<{ requestId: string }>(`POST /venue/staff/${id}/locate`)
  expect(heard).toEqual(['Kasia'])

  const here = { native: true, lat: 52.2297, lng: 21.0122, accuracy: 12 }
  await waiter.call(`POST /venue/staff/locate/${data.requestId}/reply`, here)
  const answers = await manager.call(`GET /venue/staff/locate/${data.requestId}`)
  expect(answers.data).toMatchObject({ replies: [{ distanceM: 0, accuracyM: 12 }] })
})
