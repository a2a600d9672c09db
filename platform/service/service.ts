import type { GuestRequest } from '../../src/waiter/records.ts'
import type { SessionHistoryEvent } from '../../src/history/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import type { SessionLine, TableSession } from './records.ts'
import { seedEvening } from './seed/evening.ts'

/** The evening's service. Tables, stations, lists and counters are all views of its sessions. */
export interface Service {
  sessions: TableSession[]
  requests: GuestRequest[]
  history: SessionHistoryEvent[]
}

export const serviceOf = stateOf((venue: Venue): Service => seedEvening(venue))

export function findSession(venue: Venue, id: string | undefined): TableSession {
  const session = serviceOf(venue).sessions.find((one) => one.id === id)
  if (!session) throw new Refusal(404, 'NOT_FOUND')
  return session
}

/** The session for a change, which its end has ruled out. */
export function runningSession(venue: Venue, id: string | undefined): TableSession {
  const session = findSession(venue, id)
  if (session.status !== 'seated') throw new Refusal(409, 'ORDER_NOT_OPEN')
  return session
}

export function findLine(venue: Venue, id: string | undefined) {
  for (const session of serviceOf(venue).sessions) {
    const line = session.lines.find((one) => one.id === id)
    if (line) return { session, line }
  }
  throw new Refusal(404, 'NOT_FOUND')
}

/** Lines of the session by their ids; all that fit without ids. */
export function linesOf(
  session: TableSession,
  ids: readonly string[] | undefined,
  fits: (line: SessionLine) => boolean,
): SessionLine[] {
  return session.lines.filter((line) => fits(line) && (ids?.includes(line.id) ?? true))
}
