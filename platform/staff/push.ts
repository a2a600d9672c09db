import { account, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type World } from '../server/world.ts'

/** Time to switch the screen off and see it light up again. */
const testDelay = 10_000

interface PushToken {
  userId: string
  /** Also for news about the person's own schedule. */
  personal: boolean
}

/** Who is reached on which device: the last one who signed in there. */
const tokensOf = stateOf((_world: World) => new Map<string, PushToken>())

/** Nothing is pushed from here: outside the page, notices need the platform's push service. */
export const pushEndpoints: Endpoint[] = [
  account<{ token: string; personal?: boolean }>(
    'POST',
    '/push/staff/register',
    ({ world, user, body }) => {
      const tokens = tokensOf(world)
      const before = tokens.get(body.token)
      const personal = body.personal ?? (before?.userId === user.id && before.personal)
      tokens.set(body.token, { userId: user.id, personal })
      return { personal }
    },
  ),
  account<{ token: string }>('POST', '/push/staff/unregister', ({ world, body }) => {
    tokensOf(world).delete(body.token)
  }),
  account<{ endpoint: string }>('POST', '/schedule/me/push/remove', () => {}),

  staff('POST', '/push/staff/wake-test', ({ world, user }) => {
    const ring = () => {
      const alert = { key: newId(), kind: 'test', at: new Date().toISOString() }
      const event = { userIds: [user.id], alert }
      world.events.publish('staff.wake', event, { userId: user.id })
    }
    setTimeout(ring, testDelay).unref()
  }),
]
