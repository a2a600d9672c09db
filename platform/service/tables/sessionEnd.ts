import { sessionChanged, type Change } from '../changes.ts'
import type { TableSession } from '../records.ts'
import { placeOf } from './places.ts'

/** The party has paid and left. Its table waits to be cleaned; a bar stool is free at once. */
export function endSession(change: Change, session: TableSession) {
  Object.assign(session, {
    status: 'closed',
    satAt: placeOf(change.venue, session),
    needsCleaning: session.objectType === 'table',
    callsWaiter: false,
    asksForBill: false,
    wantsPaperReceipt: false,
    payFailedNote: undefined,
    tipAmount: undefined,
  })
  sessionChanged(change, session)
}
