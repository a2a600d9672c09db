import { account, staff, type Endpoint } from '../server/endpoint.ts'
import { newId } from '../server/world.ts'

/** Time to switch the screen off and see it light up again. */
const testDelay = 10_000

/** Nothing is pushed from here: outside the page, notices need the platform's push service. */
export const pushEndpoints: Endpoint[] = [
  account<{ token: string }>('POST', '/push/staff/register', () => {}),
  account<{ token: string }>('POST', '/push/staff/unregister', () => {}),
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
