import type { StaffMessage, StaffMessageRecipient } from '../../src/messages/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue, type World } from '../server/world.ts'
import { presentMembers, rosterOf } from '../staff/roster.ts'
import { clockedInOf } from '../staff/workTime.ts'
import { management } from '../venue/rights.ts'

const longestText = 500

/** Messages that nobody has confirmed reading yet, oldest first. */
export const unreadOf = stateOf((_venue: Venue) => ({ messages: [] as StaffMessage[] }))

function colleaguesAtWork(world: World, venue: Venue): StaffMessageRecipient[] {
  return presentMembers(world, venue).map(({ userId, firstName, role, tempRole }) => ({
    userId,
    name: firstName,
    role,
    tempRole,
    hasPhoto: false,
    language: world.users.find(({ id }) => id === userId)?.language ?? 'pl',
    posts: [],
    present: true,
    clockedIn: clockedInOf(venue).has(userId),
  }))
}

export const messageEndpoints: Endpoint[] = [
  staff('GET', '/staff-messages/recipients', ({ world, venue, user }) =>
    colleaguesAtWork(world, venue).filter(({ userId }) => userId !== user.id),
  ),

  staff<{ toUserId: string; text: string; lang: string }>(
    'POST',
    '/staff-messages',
    ({ world, venue, user, body, publish }) => {
      const text = textOf(body.text).slice(0, longestText)
      const reader = colleaguesAtWork(world, venue).find(({ userId }) => userId === body.toUserId)
      if (!reader) throw new Refusal(404, 'NOT_FOUND')
      const toUserId = reader.userId
      const sender = { fromUserId: user.id, fromName: user.firstName, fromPost: '' }
      const words = { text, original: '', lang: body.lang, action: null }
      unreadOf(venue).messages.push({ id: newId(), ...sender, toUserId, ...words })
      publish('staff.message', { toUserId })
    },
  ),

  staff('GET', '/staff-messages/pending', ({ venue, user }) =>
    unreadOf(venue).messages.filter(({ toUserId }) => toUserId === user.id),
  ),

  staff('POST', '/staff-messages/:id/ack', ({ venue, user, params, publish }) => {
    const unread = unreadOf(venue)
    const read = unread.messages.find(
      ({ id, toUserId }) => id === params.id && toUserId === user.id,
    )
    // Read on another device before: that is as good.
    if (!read) return
    unread.messages = unread.messages.filter((message) => message !== read)
    publish('staff.message.ack', { fromUserId: read.fromUserId, byName: user.firstName })
  }),

  /** Only the message that tells of somebody's absence asks for this. */
  management('POST', '/schedule/no-show/:userId/absent', ({ venue, params, publish }) => {
    rosterOf(venue).statuses.set(params.userId ?? '', 'away')
    publish('roster.changed')
  }),
]
