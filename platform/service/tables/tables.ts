/*
 * Handles what waiters do with tables: look at the floor, open, move, attend to and clean. Each
 * change is written straight to the session, then recorded and announced, so both steps see the
 * new state. Whether a table can take a moved party is read from the same states the floor shows.
 */
import type { FloorTable } from '../../../src/floor/records.ts'
import { tableById } from '../../floor/plan.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { textOf, textsOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { linesChanged, record, sessionChanged } from '../changes.ts'
import { seatParty } from './seating.ts'
import { findSession, runningSession, serviceOf } from '../service.ts'
import { tableStates } from './tableStates.ts'

/** A table where guests can be moved to. */
export function freeTable(venue: Venue, id: unknown): FloorTable {
  const table = tableById(venue, textOf(id))
  if (!table) throw new Refusal(404, 'NOT_FOUND')
  const state = tableStates(venue, table.roomId).find((one) => one.id === table.id)
  // Tables that are seated, waiting for cleaning, reserved or held by a pending booking are
  // refused; one with a booking still ahead is accepted. A seated party can't be moved to its own
  // table either, as that counts as busy.
  if (state?.status !== 'free' && state?.status !== 'soon')
    throw new Refusal(409, 'SCAN_TABLE_BUSY')
  return table
}

export const tableEndpoints: Endpoint[] = [
  staff('GET', '/sessions/floor', ({ venue, query }) => tableStates(venue, query.get('roomId'))),

  staff<{ tableId?: unknown }>('POST', '/sessions/open', (call) => {
    const table = tableById(call.venue, textOf(call.body.tableId))
    if (!table) throw new Refusal(404, 'NOT_FOUND')
    return { id: seatParty(call, { tableId: table.id }).id }
  }),

  staff<{ tableId?: unknown }>('PATCH', '/sessions/:id/move', (call) => {
    const session = runningSession(call.venue, call.params.id)
    // Only parties at tables move; for a bar stool or any other session the answer is as if it
    // didn't exist.
    if (session.objectType !== 'table') throw new Refusal(404, 'NOT_FOUND')
    const target = freeTable(call.venue, call.body.tableId)
    // Must be read before tableId is overwritten, or the record would name the new table twice.
    const from = session.tableId && tableById(call.venue, session.tableId)?.label
    session.tableId = target.id
    record(call, session, 'moved', { detail: `${from ?? '—'} → ${target.label}` })
    // Tickets at the stations name the table.
    linesChanged(call, session)
    sessionChanged(call, session)
  }),

  // A waiter has come: whatever the guests wanted, they can say it now.
  staff('PATCH', '/sessions/:id/ack', (call) => {
    const session = findSession(call.venue, call.params.id)
    session.callsWaiter = false
    session.asksForBill = false
    session.wantsPaperReceipt = false
    session.payFailedNote = undefined
    session.waitsSince = undefined
    record(call, session, 'attended')
    sessionChanged(call, session)
  }),

  staff('PATCH', '/sessions/:id/clean', (call) => {
    const session = findSession(call.venue, call.params.id)
    // A second tap ends here, so cleaning is recorded once.
    if (!session.needsCleaning) return
    session.needsCleaning = false
    record(call, session, 'cleaned')
    sessionChanged(call, session)
  }),

  staff<{ sessionIds?: unknown }>('PATCH', '/sessions/clean-many', (call) => {
    const ids = textsOf(call.body.sessionIds)
    // Ids that are unknown or already clean are passed over without an error.
    const left = serviceOf(call.venue).sessions.filter(
      ({ id, needsCleaning }) => needsCleaning && ids.includes(id),
    )
    for (const session of left) {
      session.needsCleaning = false
      record(call, session, 'cleaned')
    }
    // The whole batch is announced with one call, made with the first session cleaned; if none
    // needed cleaning, nothing is announced.
    if (left[0]) sessionChanged(call, left[0])
  }),
]
