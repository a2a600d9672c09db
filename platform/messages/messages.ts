/*
 * Lets staff write to colleagues who are at work, fetch what waits for them and confirm reading
 * it. Messages live in the venue's unread list: sending adds to it, and confirming takes the
 * message out.
 */
import { runsVenue } from '../../src/core/session/roles.ts'
import type { StaffMessageRecipient } from '../../src/messages/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import type { Venue, World } from '../server/world.ts'
import { isClockedIn } from '../staff/attendance.ts'
import { askAboutLate } from '../staff/lateness.ts'
import { postNames, presentMembers } from '../staff/roster.ts'
import { messagesFor, sendMessage, unreadOf } from './unread.ts'

const longestText = 500

/**
 * Serves both the list of recipients and the check on sending, so the two agree on who can be
 * written to.
 */
function colleaguesAtWork(world: World, venue: Venue): StaffMessageRecipient[] {
  return presentMembers(world, venue).map(({ userId, firstName, role, tempRole, hasPhoto }) => ({
    userId,
    name: firstName,
    role,
    tempRole,
    hasPhoto,
    language: world.users.find(({ id }) => id === userId)?.language ?? 'pl',
    posts: postNames(venue, userId),
    present: true,
    clockedIn: isClockedIn(venue, userId),
  }))
}

export const messageEndpoints: Endpoint[] = [
  staff('GET', '/staff-messages/recipients', ({ world, venue, user }) =>
    colleaguesAtWork(world, venue).filter(({ userId }) => userId !== user.id),
  ),

  staff<{ toUserId: string; text: string; lang: string }>('POST', '/staff-messages', (call) => {
    const { world, venue, body } = call
    const text = textOf(body.text).slice(0, longestText)
    // Looked up again on sending, because the reader may have left since the list was loaded.
    const reader = colleaguesAtWork(world, venue).find(({ userId }) => userId === body.toUserId)
    if (!reader) throw new Refusal(409, 'RECIPIENT_NOT_AT_WORK')
    sendMessage(call, reader.userId, { text, lang: body.lang })
  }),

  staff('GET', '/staff-messages/pending', (call) => {
    // Runs before the messages are read, so that a question it adds for this person is already in
    // the answer.
    if (runsVenue(call.role)) askAboutLate(call)
    return messagesFor(call.venue, call.user.id)
  }),

  staff('POST', '/staff-messages/:id/ack', ({ venue, user, params, publish }) => {
    const unread = unreadOf(venue)
    // The reader has to match as well as the id, so nobody can confirm a message meant for
    // somebody else.
    const read = unread.messages.find(
      ({ id, toUserId }) => id === params.id && toUserId === user.id,
    )
    // Read on another device before: that is as good.
    if (!read) return
    unread.messages = unread.messages.filter((message) => message !== read)
    // Carries the writer's id and the reader's first name, enough to tell who has read it.
    publish('staff.message.ack', { fromUserId: read.fromUserId, byName: user.firstName })
  }),
]
