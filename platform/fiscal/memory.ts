/*
 * Answers questions about one family of printers, 'novitus', from the state that printerOf keeps:
 * what was last sent, how much paper was used and how often the drawer opened. Each endpoint runs
 * its check on the device before it reads or validates anything.
 */
import type {
  PrinterRepositoryState,
  PrinterServiceInfo,
} from '../../src/fiscal/reports/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { dayLater, venueDay } from '../venue/clock.ts'
import { checkPrints, checkReachable, clockText } from './device.ts'
import { printerOf } from './printer.ts'
import { fiscalManagers } from './rights.ts'

const mmPerReceipt = 140

/** What printers of one family say of their memory and their wear. */
export const memoryEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/device/repository', (call): PrinterRepositoryState => {
    checkReachable(call, 'novitus')
    // The last one in the list that has paper; without one, lastSentAt stays undefined.
    const last = printerOf(call.venue).receipts.findLast(({ paper }) => paper)
    return { pending: 0, lastSentAt: last?.paper && clockText(call.venue, last.paper.at) }
  }),

  staff('GET', '/fiscal/device/service-info', (call): PrinterServiceInfo => {
    checkReachable(call, 'novitus')
    const { printed, drawerLog } = printerOf(call.venue)
    // Ten printed receipts make 1400 mm of paper, and three entries in the drawer log make 643
    // openings.
    return {
      inspectionDate: dayLater(venueDay(call.venue), 20),
      paperMm: printed * mmPerReceipt,
      drawerOpenings: 640 + drawerLog.length,
    }
  }),

  fiscalManagers<{ day?: unknown }>('POST', '/fiscal/device/copies', (call) => {
    checkPrints(call, 'novitus')
    if (!/^\d{4}-\d{2}-\d{2}$/.test(String(call.body.day))) throw new Refusal(400, 'BAD_REQUEST')
  }),
]
