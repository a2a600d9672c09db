/*
 * Lets a station give a dish a time and report it ready, singly or for everything of a session
 * that waits there. Both ways to ready end in finish, which changes the lines first and then tells
 * the screens, since the later steps read the new state. Giving a time is also what moves a new
 * dish to preparing.
 */
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { isTakeout, takeoutStatus } from '../../takeout/orders.ts'
import { refuseCancelling } from '../cancelling.ts'
import { dishNames, linesChanged, record, type Change } from '../changes.ts'
import { placeOf } from '../tables/places.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { findLine, findSession, linesOf } from '../service.ts'
import { stationsMeant, waitsAt } from './stationQueue.ts'

/** The dishes stand at the pass. */
export function finish(change: Change, session: TableSession, lines: readonly SessionLine[]) {
  // A session may have nothing waiting at the stations meant; then no empty entry is recorded and
  // no event goes out.
  if (lines.length === 0) return
  for (const line of lines) {
    line.status = 'ready'
    line.readyAt = new Date().toISOString()
  }
  refuseCancelling(session, lines)
  record(change, session, 'item_ready', { detail: dishNames(lines) })
  linesChanged(change, session)
  if (isTakeout(session)) {
    const { id: sessionId, takeout } = session
    change.publish('takeout.changed', { sessionId })
    // Asked after the lines have changed, so the counter hears of the order when it is ready as a
    // whole and not with each dish.
    if (takeoutStatus(session) === 'ready') {
      change.publish('takeout.ready', { sessionId, pickupCode: takeout.pickupCode })
    }
  }
  if (session.objectType === 'table') {
    change.publish('food.ready', { sessionId: session.id, ...placeOf(change.venue, session) })
  }
}

export const cookingEndpoints: Endpoint[] = [
  staff('PATCH', '/station/items/:id/ready', (call) => {
    const { session, line } = findLine(call.venue, call.params.id)
    if (line.status === 'cancelled') throw new Refusal(409, 'ORDER_NOT_OPEN')
    // A dish that is already ready or served is left alone without an error, so a second tap does
    // no harm.
    if (line.status === 'new' || line.status === 'preparing') finish(call, session, [line])
  }),

  staff('PATCH', '/station/sessions/:id/ready', (call) => {
    const session = findSession(call.venue, call.params.id)
    const stations = stationsMeant(call.venue, call.query)
    finish(call, session, linesOf(session, undefined, waitsAt(stations)))
  }),

  staff<{ minutes?: unknown }>('PATCH', '/station/items/:id/eta', (call) => {
    const { session, line } = findLine(call.venue, call.params.id)
    const { minutes } = call.body
    // Takes whole minutes from 0 to 600; 12.5 or the text '12' is refused.
    if (typeof minutes !== 'number' || !Number.isInteger(minutes) || minutes < 0 || minutes > 600) {
      throw new Refusal(400, 'BAD_REQUEST')
    }
    // A dish in preparation is accepted as well, so the cook can correct the time; the new one
    // counts from now.
    if (line.status !== 'new' && line.status !== 'preparing') {
      throw new Refusal(409, 'ORDER_NOT_OPEN')
    }
    line.status = 'preparing'
    line.prepEtaMinutes = minutes
    line.readyEtaAt = new Date(Date.now() + minutes * 60_000).toISOString()
    linesChanged(call, session)
    const { id, prepEtaMinutes, readyEtaAt, status } = line
    return { id, prepEtaMinutes, readyEtaAt, status }
  }),
]
