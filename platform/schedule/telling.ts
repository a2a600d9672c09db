import { runsVenue } from '../../src/core/session/roles.ts'
import { sendMessage, type Outgoing } from '../messages/unread.ts'
import { colleagues } from '../staff/crew.ts'
import { todayPosts } from '../staff/posts.ts'
import { businessDay } from '../venue/clock.ts'
import type { Author } from './asking.ts'
import type { StoredOffer } from './plannedTime.ts'

/** Tells the venue who has changed the schedule, and of a change of today's crew. */
export function scheduleChanged(
  { venue, user, publish }: Author,
  { asOf }: Partial<StoredOffer> = {},
) {
  publish('schedule.changed', { by: user.id })
  if (asOf?.some(({ day }) => day === businessDay(venue))) publish('roster.changed')
}

/** Puts a question before everybody who runs the venue, but for whoever it is about. */
export function tellManagers(call: Author, message: Outgoing, except?: string) {
  const { world, venue } = call
  for (const { user, role } of colleagues(world, venue)) {
    const roleToday = todayPosts(venue, user.id).tempRole ?? role
    if (runsVenue(roleToday) && user.id !== except) sendMessage(call, user.id, message)
  }
}
