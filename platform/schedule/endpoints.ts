import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { leave } from '../staff/attendance.ts'
import { plannable } from '../staff/crew.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { markDay } from './marks.ts'

export const scheduleEndpoints: Endpoint[] = [
  /** Only the message that tells of somebody's absence asks for this. */
  management(
    'POST',
    '/schedule/no-show/:userId/absent',
    ({ world, venue, user, params, publish }) => {
      const person = plannable(world, venue).find(({ id }) => id === params.userId)
      if (!person) throw new Refusal(404, 'ROSTER_NOT_A_MEMBER')
      markDay(venue, person, { day: businessDay(venue), kind: 'absent' })
      leave(venue, person.id)
      publish('schedule.changed', { by: user.id })
      publish('roster.changed')
    },
  ),
]
