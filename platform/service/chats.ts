/*
 * Keeps the talk about a dish on its order line, where guests' messages count as unread until
 * staff open the chat. Counts are worked out from the messages each time, so there is no counter
 * to keep in step.
 */
import type { ChatCount } from '../../src/waiter/records.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId } from '../server/world.ts'
import type { SessionLine } from './records.ts'
import { findLine, findSession } from './service.ts'

export function chatCount({ chat }: SessionLine): ChatCount {
  return { count: chat.length, unread: chat.filter(({ readByStaff }) => !readByStaff).length }
}

/** What guests and staff write to each other about one dish. */
export const chatEndpoints: Endpoint[] = [
  staff('GET', '/station/sessions/:id/chat-counts', ({ venue, params }) => {
    // Lines without messages are left out, so a missing id means an empty chat.
    const talked = findSession(venue, params.id).lines.filter(({ chat }) => chat.length)
    return Object.fromEntries(talked.map((line) => [line.id, chatCount(line)]))
  }),

  staff('GET', '/station/items/:id/chat', ({ venue, params }) => {
    const { line } = findLine(venue, params.id)
    // Fetching the chat is what marks it as read.
    for (const message of line.chat) message.readByStaff = true
    return line.chat
  }),

  staff<{ text?: unknown }>('POST', '/station/items/:id/chat', (call) => {
    const { line, session } = findLine(call.venue, call.params.id)
    const text = textOf(call.body.text)
    // Staff's own messages start as read and so never raise the unread count.
    line.chat.push({ id: newId(), sender: 'staff', text, lang: 'pl', readByStaff: true })
    call.publish('chat.changed', { sessionId: session.id, orderItemId: line.id })
  }),
]
