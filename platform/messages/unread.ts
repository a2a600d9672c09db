import { normalizeLanguage } from '../../src/core/i18n/languages.ts'
import type { MessageAction, StaffMessage } from '../../src/messages/records.ts'
import type { StaffCall } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { without } from '../server/without.ts'
import { postNames } from '../staff/roster.ts'
import { hasGoneOut, quietUntil } from './quietHours.ts'

interface UnreadMessage extends StaffMessage {
  /** It waits for the end of the night. */
  sendAt?: string | null
}

/** Messages that nobody has confirmed reading yet, oldest first. */
export const unreadOf = stateOf((_venue: Venue) => ({ messages: [] as UnreadMessage[] }))

export function messagesFor(venue: Venue, userId: string): StaffMessage[] {
  return unreadOf(venue)
    .messages.filter(({ toUserId, sendAt }) => toUserId === userId && hasGoneOut(venue, sendAt))
    .map((message) => without(message, 'sendAt'))
}

type Sender = Pick<StaffCall, 'world' | 'venue' | 'user' | 'publish'>

export interface Outgoing extends Partial<Pick<StaffMessage, 'lang' | 'action'>> {
  /** Somebody's own words, or what the platform writes for them in the reader's language. */
  text: string | ((language: string) => string)
}

/** What can wait for the morning; that somebody can't come or hasn't come can't. */
const patient = ['offer', 'pub', 'avail']

/** Puts a text before one person; with an action it asks something. */
export function sendMessage(
  { world, venue, user, publish }: Sender,
  toUserId: string,
  { text: words, lang: spoken = 'pl', action = null }: Outgoing,
) {
  const reader = world.users.find(({ id }) => id === toUserId)
  const reads = normalizeLanguage(reader?.language) ?? 'pl'
  const [text, lang] = typeof words === 'string' ? [words, spoken] : [words(reads), reads]
  const unread = unreadOf(venue)
  const fromPost = postNames(venue, user.id).join(', ')
  const sender = { fromUserId: user.id, fromName: user.firstName, fromPost }
  const sendAt = action && patient.includes(action.kind) ? quietUntil(venue) : null
  const message = { id: newId(), ...sender, toUserId, text, original: '', lang, action, sendAt }
  unread.messages = [...unread.messages, message]
  if (!sendAt) publish('staff.message', { toUserId })
}

/** What was asked is settled: nobody has to answer any more. */
export function withdrawQuestions(
  { venue, publish }: Pick<Sender, 'venue' | 'publish'>,
  isSettled: (action: MessageAction, toUserId: string) => boolean,
) {
  const unread = unreadOf(venue)
  const settled = unread.messages.filter(
    ({ action, toUserId }) => action && isSettled(action, toUserId),
  )
  if (!settled.length) return
  unread.messages = unread.messages.filter((message) => !settled.includes(message))
  for (const { toUserId } of settled) publish('staff.message.retract', { toUserId })
}
