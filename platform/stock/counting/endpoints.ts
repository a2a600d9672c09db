import { runsVenue } from '../../../src/core/session/roles.ts'
import type { SheetGrouping, StocktakeCount } from '../../../src/stock/counting/records.ts'
import { staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf } from '../../server/inputs.ts'
import { checkKeepsStock, checkRunsVenue } from '../../venue/access.ts'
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
import { printSheet, readSheet, sheetsOf } from './sheets.ts'

/** Whoever doesn't run the venue counts without seeing what ought to be there. */
function countsBlind({ role }: StaffCall): boolean {
  return !runsVenue(role)
}

function decided(call: StaffCall, decide: (call: StaffCall, count: StoredCount) => void) {
  checkKeepsStock(call)
  const count = findCount(call.venue, call.params.id)
  decide(call, count)
  return { ...countView(call, count), items: protocolOf(call, count) }
}

export const countingEndpoints: Endpoint[] = [
  staff('GET', '/stocktake/board', (call) => {
    checkKeepsStock(call)
    const groupBy = call.query.get('groupBy') === 'location' ? 'location' : 'category'
    const groups = countingBoard(call.venue, groupBy)
    const blind = countsBlind(call)
    return { groups: blind ? withoutBook(groups) : groups, blind }
  }),

  staff<{ groupBy?: SheetGrouping }>('POST', '/stocktake/sheet', (call) => {
    checkKeepsStock(call)
    const groupBy = choiceOf(call.body.groupBy, ['category', 'location'])
    return printSheet(call.venue, groupBy, countsBlind(call))
  }),

  staff('GET', '/stocktake/sheets', (call) => {
    checkKeepsStock(call)
    return sheetsOf(call.venue).map(({ id, createdAt, groupBy, lineCount, applied }) => {
      return { id, createdAt, groupBy, lineCount, applied }
    })
  }),

  staff<{ sheetId?: string }>('POST', '/stocktake/scan', (call) => {
    checkKeepsStock(call)
    return readSheet(call.venue, call.body.sheetId, countsBlind(call))
  }),

  staff('GET', '/stocktake', (call) => {
    checkKeepsStock(call)
    return countsOf(call.venue).map((count) => countView(call, count))
  }),

  staff<StocktakeCount>('POST', '/stocktake', (call) => {
    checkKeepsStock(call)
    const count = fileCount(call)
    const sheet = sheetsOf(call.venue).find(({ id }) => id === call.body.sheetId)
    if (sheet) sheet.applied = true
    return countView(call, count)
  }),

  staff('GET', '/stocktake/:id', (call) => {
    checkKeepsStock(call)
    return { items: protocolOf(call, findCount(call.venue, call.params.id)) }
  }),

  staff('GET', '/stocktake/:id/preview', (call) => {
    checkRunsVenue(call)
    return previewOf(call.venue, findCount(call.venue, call.params.id))
  }),

  staff('POST', '/stocktake/:id/approve', (call) => decided(call, approve)),
  staff('POST', '/stocktake/:id/discard', (call) => decided(call, discard)),
]
