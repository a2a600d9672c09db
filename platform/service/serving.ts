/*
 * Marks dishes as served, either one line or those of a whole session. Both endpoints go through
 * serve, which picks the lines that can be handed over, uses up their goods, refuses open requests
 * to cancel them, and then records and announces the change.
 */
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textsOf } from '../server/inputs.ts'
import { useGoodsOf } from '../stock/stockChanges.ts'
import { refuseCancelling } from './cancelling.ts'
import { dishNames, linesChanged, record, type Change } from './changes.ts'
import type { SessionLine, TableSession } from './records.ts'
import { findLine, findSession, linesOf } from './service.ts'

/** The dishes are with the guests. At the bar they go over the counter as soon as they are made. */
export function serve(change: Change, session: TableSession, lines: readonly SessionLine[]) {
  const atBar = session.objectType === 'bar'
  const atHand = lines.filter(
    ({ status }) => status === 'ready' || (atBar && (status === 'new' || status === 'preparing')),
  )
  // With nothing to hand over, no goods are used and nothing is recorded, so a repeated request
  // changes nothing.
  if (atHand.length === 0) return
  const servedAt = new Date().toISOString()
  for (const line of atHand) Object.assign(line, { status: 'served', servedAt })
  useGoodsOf(change, atHand)
  refuseCancelling(session, atHand)
  record(change, session, 'item_served', { detail: dishNames(atHand) })
  linesChanged(change, session)
}

export const servingEndpoints: Endpoint[] = [
  staff('PATCH', '/sessions/items/:id/served', (call) => {
    const { session, line } = findLine(call.venue, call.params.id)
    if (line.status === 'cancelled') throw new Refusal(409, 'ORDER_NOT_OPEN')
    serve(call, session, [line])
    // Read after serve: a table's dish that is still being made was passed over and is refused
    // here, while one served before goes through quietly.
    if (line.status !== 'served') throw new Refusal(409, 'TAKEOUT_STATUS_PREPARING')
  }),

  staff<{ itemIds?: unknown }>('PATCH', '/sessions/:id/served', (call) => {
    const session = findSession(call.venue, call.params.id)
    serve(
      call,
      session,
      linesOf(session, textsOf(call.body.itemIds), () => true),
    )
  }),
]
