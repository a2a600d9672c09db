/*
 * Lets a demo or a test force night or day, put a message before somebody and take one back. All
 * three work on the same venue state as the real messages, so the ordinary endpoints show the
 * result.
 */
import type { StaffMessage } from '../../src/messages/records.ts'
import { personAt } from '../account/people.ts'
import { Refusal } from '../server/endpoint.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { nightOf } from './quietHours.ts'
import { unreadOf } from './unread.ts'

interface SampleMessage extends Partial<Pick<StaffMessage, 'text' | 'original' | 'action'>> {
  /** E-mail addresses. */
  from?: string
  to?: string
  post?: string
}

export const messageSimulations: Simulation[] = [
  sim<{ on?: boolean }>('/night', ({ venue, body: { on = true } }) => {
    // False forces the day and doesn't hand back to the clock: messages held for the morning then
    // count as gone out at once.
    nightOf(venue).forced = on
  }),

  /** A colleague writes; with an action, the platform asks something in their name. */
  sim<SampleMessage>('/message', ({ world, venue, body, publish }) => {
    const sender = personAt(world, body.from ?? 'manager@demo.pl')
    const toUserId = personAt(world, body.to ?? 'waiter@demo.pl').id
    const id = newId()
    // Goes straight into the list without a sendAt, so it shows up even at night, whatever its
    // action.
    unreadOf(venue).messages.push({
      id,
      fromUserId: sender.id,
      fromName: sender.firstName,
      fromPost: body.post ?? '',
      toUserId,
      text: body.text ?? 'Przyjdź proszę na zaplecze.',
      original: body.original ?? '',
      lang: 'pl',
      action: body.action ?? null,
    })
    publish('staff.message', { toUserId })
    return { id }
  }),

  /** What a message asked, the last one without an id, has been settled elsewhere. */
  sim<{ id?: string }>('/message/withdraw', ({ venue, body, publish }) => {
    const unread = unreadOf(venue)
    // Without an id this takes the newest message in the venue, whoever it is for. An empty list
    // leaves the id undefined and ends in the 404 below.
    const { id = unread.messages.at(-1)?.id } = body
    const withdrawn = unread.messages.find((message) => message.id === id)
    if (!withdrawn) throw new Refusal(404, 'No such message')
    unread.messages = unread.messages.filter((message) => message !== withdrawn)
    publish('staff.message.retract', { toUserId: withdrawn.toUserId })
  }),
]
