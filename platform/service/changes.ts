import type { HistoryEventType, SessionHistoryEvent } from '../../src/history/records.ts'
import type { EventType } from '../server/eventHub.ts'
import type { User, Venue, World } from '../server/world.ts'
import type { TableSession } from './records.ts'
import { serviceOf } from './service.ts'

/** Whoever changes something: a person of the crew, or a guest on their phone. */
export interface Change {
  world: World
  venue: Venue
  user?: User
  publish(type: EventType, data?: unknown): void
}

/** Tells every screen that lines changed: stations follow one event, the order dialog the other. */
export function linesChanged({ publish }: Change, session: TableSession) {
  publish('order.changed', { sessionId: session.id })
  publish('session.changed', { sessionId: session.id })
}

/** The party came, went or wants something. */
export function sessionChanged({ publish }: Change, session: TableSession) {
  publish('session.changed', { sessionId: session.id })
  publish('table.state.changed', { sessionId: session.id })
}

/** Keeps what happened for the day's history. */
export function record(
  { venue, user }: Pick<Change, 'venue' | 'user'>,
  { id }: TableSession,
  type: HistoryEventType,
  more: Pick<SessionHistoryEvent, 'detail' | 'amount'> = {},
) {
  const actor = user ? { actor: user.firstName } : { byGuest: true }
  const time = new Date().toISOString()
  serviceOf(venue).history.push({ sessionId: id, type, time, ...actor, ...more })
}

/** "2× Żurek, 1× Pierogi ruskie" */
export function dishNames(lines: readonly { qty: number; name: string }[]): string {
  return lines.map(({ qty, name }) => `${qty}× ${name}`).join(', ')
}
