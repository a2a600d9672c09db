/*
 * Lists whom the caller can write to: colleagues who are at the venue now, without the caller.
 * `present` is a constant because presentMembers has dropped the others, while clocking in is
 * looked up separately.
 */
import { staff, type Endpoint } from '../server/endpoint.ts'
import { presentMembers } from './roster.ts'
import { clockedInOf } from './workTime.ts'

export const messageEndpoints: Endpoint[] = [
  staff('GET', '/staff-messages/recipients', ({ world, venue, user }) =>
    presentMembers(world, venue)
      .filter(({ userId }) => userId !== user.id)
      .map(({ userId, firstName, role, tempRole }) => ({
        userId,
        name: firstName,
        role,
        tempRole,
        hasPhoto: false,
        language: world.users.find(({ id }) => id === userId)?.language ?? 'pl',
        posts: [],
        present: true,
        clockedIn: clockedInOf(venue).has(userId),
      })),
  ),
]
