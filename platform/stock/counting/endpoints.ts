/*
 * Maps the stocktake routes onto the board, the printed sheets and the counts. What the books say
 * is kept from people who don't run the venue: handlers either pass on that the caller counts
 * blind or answer through views that drop those figures by role, and the preview is left to
 * management. Approving and discarding share one path, and only approval goes on to the shortage
 * alert.
 */
import { runsVenue } from '../../../src/core/session/roles.ts'
import type { SheetGrouping, StocktakeCount } from '../../../src/stock/counting/records.ts'
import { type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf } from '../../server/inputs.ts'
import { management, stockKeepers } from '../../venue/rights.ts'
import { countingBoard, withoutBook } from './board.ts'
import {
  approve,
  countsOf,
  countView,
  discard,
  fileCount,
  findCount,
  previewOf,
  protocolOf,
  type StoredCount,
} from './counts.ts'
import { tellShortage } from './shortage.ts'
import { printSheet, readSheet, sheetsOf } from './sheets.ts'

/** Whoever doesn't run the venue counts without seeing what ought to be there. */
function countsBlind({ role }: StaffCall): boolean {
  return !runsVenue(role)
}

/**
 * The reply is built after the decision, so it shows the new status and the applied figures. If
 * the decision is refused, the error leaves before any reply is made.
 */
function decided(call: StaffCall, decide: (call: StaffCall, count: StoredCount) => void) {
  const count = findCount(call.venue, call.params.id)
  decide(call, count)
  return { ...countView(call, count), items: protocolOf(call, count) }
}

export const countingEndpoints: Endpoint[] = [
  stockKeepers('GET', '/stocktake/board', (call) => {
    // Whatever isn't 'location', a missing parameter included, means grouping by category; the
    // sheet below takes its grouping through choiceOf instead.
    const groupBy = call.query.get('groupBy') === 'location' ? 'location' : 'category'
    const groups = countingBoard(call.venue, groupBy)
    const blind = countsBlind(call)
    return { groups: blind ? withoutBook(groups) : groups, blind }
  }),

  stockKeepers<{ groupBy?: SheetGrouping }>('POST', '/stocktake/sheet', (call) => {
    const groupBy = choiceOf(call.body.groupBy, ['category', 'location'])
    return printSheet(call.venue, groupBy, countsBlind(call))
  }),

  stockKeepers('GET', '/stocktake/sheets', ({ venue }) =>
    sheetsOf(venue).map(({ id, createdAt, groupBy, lineCount, applied }) => {
      // Stored sheets carry their lines with the book quantities, so only these summary fields are
      // picked for the list.
      return { id, createdAt, groupBy, lineCount, applied }
    }),
  ),

  stockKeepers<{ sheetId?: string }>('POST', '/stocktake/scan', (call) =>
    readSheet(call.venue, call.body.sheetId, countsBlind(call)),
  ),

  stockKeepers('GET', '/stocktake', (call) =>
    countsOf(call.venue).map((count) => countView(call, count)),
  ),

  stockKeepers<StocktakeCount>('POST', '/stocktake', (call) => {
    // Filed before the sheet is marked, so a refused count leaves the sheet unapplied.
    const count = fileCount(call)
    // A count needn't come from a printed sheet: when no sheet matches, the count stands and
    // nothing is marked.
    const sheet = sheetsOf(call.venue).find(({ id }) => id === call.body.sheetId)
    if (sheet) sheet.applied = true
    return countView(call, count)
  }),

  stockKeepers('GET', '/stocktake/:id', (call) => ({
    items: protocolOf(call, findCount(call.venue, call.params.id)),
  })),

  management('GET', '/stocktake/:id/preview', ({ venue, params }) =>
    previewOf(venue, findCount(venue, params.id)),
  ),

  stockKeepers('POST', '/stocktake/:id/approve', (call) => {
    // Has to come first: the alert reads the differences that approval writes onto the lines, and
    // its sums take in finalized counts only.
    const reply = decided(call, approve)
    tellShortage(call, findCount(call.venue, call.params.id))
    return reply
  }),
  stockKeepers('POST', '/stocktake/:id/discard', (call) => decided(call, discard)),
]
