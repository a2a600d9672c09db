/*
 * Deletes the caller's own account after checking the password and what stands in the way. Every
 * check comes before the first change, so a refused request alters nothing.
 */
import { account, Refusal, type Endpoint } from '../server/endpoint.ts'
import { freeShifts } from '../schedule/shifts.ts'
import { isClockedIn } from '../staff/attendance.ts'
import { checkPassword } from './passwords.ts'
import { endAllSessions } from './sessions.ts'

export const deletionEndpoints: Endpoint[] = [
  account<{ password: string }>(
    'POST',
    '/auth/delete-account',
    ({ world, user, body, publish }) => {
      checkPassword(user, body.password)
      if (user.isPlatformAdmin) throw new Refusal(409, 'ACCOUNT_DELETE_ADMIN')
      // Looks through all venues of the world, not just the person's memberships.
      if (world.venues.some((venue) => isClockedIn(venue, user.id)))
        throw new Refusal(409, 'ACCOUNT_DELETE_SHIFT_OPEN')
      const founded = world.venues.filter(({ founderId }) => founderId === user.id)
      if (founded.length) {
        const venues = founded.map(({ name }) => ({ name }))
        throw new Refusal(409, 'ACCOUNT_DELETE_FOUNDER', { venues })
      }
      for (const { venue } of user.memberships) {
        freeShifts(venue, user, { isMeant: () => true })
        publish('schedule.changed', { by: user.id })
      }
      // Sessions hold the user object itself, so taking it off the list alone would leave them
      // working.
      endAllSessions(world, user)
      world.users.splice(world.users.indexOf(user), 1)
    },
  ),
]
