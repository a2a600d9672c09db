/*
 * Lets staff read and answer the chat that hangs on a single order line. The messages live in the
 * line's own array, so counting, reading and replying share the same data. A reply is announced
 * with the session and line ids.
 */
import type { ChatCount } from '../../../src/waiter/records.ts'
import { staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { newId } from '../../server/world.ts'
import type { SessionLine } from '../records.ts'
import { findLine, findSession } from '../service.ts'

export function chatCount({ chat }: SessionLine): ChatCount {
  return { count: chat.length, unread: chat.filter(({ readByStaff }) => !readByStaff).length }
}

function answerGuest(call: StaffCall<{ text?: unknown }>) {
  const { line, session } = findLine(call.venue, call.params.id)
  const text = textOf(call.body.text)
  // Staff's own words start as read, so a reply never raises the unread count.
  line.chat.push({ id: newId(), sender: 'staff', text, lang: 'pl', readByStaff: true })
  call.publish('chat.changed', { sessionId: session.id, orderItemId: line.id })
}

/** What guests and staff write to each other about one dish. */
export const chatEndpoints: Endpoint[] = [
  staff('GET', '/station/sessions/:id/chat-counts', ({ venue, params }) => {
    // A line nobody wrote about gets no entry at all, rather than a count of 0.
    const talked = findSession(venue, params.id).lines.filter(({ chat }) => chat.length)
    return Object.fromEntries(talked.map((line) => [line.id, chatCount(line)]))
  }),

  staff('GET', '/station/items/:id/chat', ({ venue, params }) => {
    const { line } = findLine(venue, params.id)
    // Fetching the chat is what marks it read.
    for (const message of line.chat) message.readByStaff = true
    return line.chat
  }),

  staff('POST', '/station/items/:id/chat', answerGuest),
  // Passed on by somebody who isn't at the station.
  staff('POST', '/station/items/:id/chat/relay', answerGuest),
]
