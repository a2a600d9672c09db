import type { PrinterHealthAlert } from '../../src/fiscal/records.ts'
import type { DrawerLogEntry } from '../../src/fiscal/reports/records.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import { channelsOf } from '../venue/channels.ts'
import { businessDay, momentAt } from '../venue/clock.ts'
import { pastReceipts } from './pastReceipts.ts'
import type { Receipt } from './receiptRecord.ts'
import { lastNumber, lastPaperNo, seedReceipts } from './seed.ts'

/** What a sale says of its receipt; the rest is up to the printer. */
type ReceiptOfSale = Omit<
  Receipt,
  'id' | 'status' | 'receiptNo' | 'paper' | 'isPicture' | 'createdAt' | 'errorKey' | 'cash'
>

interface Printer {
  lastNumber: number
  /** The printer numbers what it prints, whatever the system calls it. */
  printed: number
  receipts: Receipt[]
  alerts: PrinterHealthAlert[]
  /** Label of what keeps it from printing. */
  fault?: string
  /** False while it only practises. */
  fiscal: boolean
  paperLow: boolean
  /** When the last daily report closed the day of sales. */
  closedAt: Date
  /** The business day that the last daily report was for. */
  reportedDay?: string
  /** In the drawer beside what guests paid since the business day on which it was counted. */
  float: number
  countedOn: string
  drawerLog: DrawerLogEntry[]
  /** Above each receipt, with the printer's own signs for bold and wide letters. */
  header?: string
}

export const printerOf = stateOf((venue: Venue): Printer => ({
  lastNumber: venue.isNew ? 0 : lastNumber,
  printed: venue.isNew ? 0 : lastPaperNo,
  receipts: seedReceipts(venue),
  alerts: [],
  fiscal: false,
  paperLow: false,
  closedAt: momentAt(venue, businessDay(venue), '04:00'),
  float: venue.isNew ? 0 : 300,
  countedOn: businessDay(venue),
  drawerLog: [],
}))

export function nextReceiptNumber(venue: Venue): number {
  return ++printerOf(venue).lastNumber
}

/** The sale stands whatever the printer does: a receipt that fails to come out waits for it. */
export function printReceipt({ venue, publish }: Change, sale: ReceiptOfSale) {
  const { fault, receipts } = printerOf(venue)
  const { fiscalMode, fiscalEmergency, drawerAvailable } = channelsOf(venue)
  const receipt: Receipt = {
    ...sale,
    id: newId(),
    status: fiscalMode === 'plu' ? 'plu' : 'waiting',
    receiptNo: null,
    createdAt: new Date().toISOString(),
    cash: sale.method === 'cash' ? sale.total : 0,
  }
  receipts.push(receipt)
  if (receipt.status === 'plu') return
  if (!drawerAvailable) {
    Object.assign(receipt, { status: 'printed', isPicture: true })
    return
  }
  if (!fault && !fiscalEmergency) return comesOut(venue, receipt)
  receipt.errorKey = fault
  // There is paper, but nobody hears of it.
  if (fault === 'FISCAL_ERR_UNCONFIRMED') putOnPaper(venue, receipt)
  publish('fiscal.pending_changed')
  if (fault) publish('fiscal.receipt_failed', { number: receipt.number, errorKey: fault })
}

function putOnPaper(venue: Venue, receipt: Receipt) {
  receipt.paper ??= { no: String(++printerOf(venue).printed), at: new Date().toISOString() }
}

/** The receipt is known to be on paper; one that was there already isn't printed again. */
export function comesOut(venue: Venue, receipt: Receipt) {
  putOnPaper(venue, receipt)
  Object.assign(receipt, {
    status: 'printed',
    receiptNo: receipt.paper?.no ?? null,
    errorKey: undefined,
  })
}

export function waitingReceipts(venue: Venue): Receipt[] {
  return printerOf(venue).receipts.filter(({ status }) => status === 'waiting')
}

/** The receipts of a business day; today's without one. */
export function receiptsOfDay(venue: Venue, day = businessDay(venue)): Receipt[] {
  const own = printerOf(venue).receipts.filter(
    ({ createdAt }) => businessDay(venue, new Date(createdAt)) === day,
  )
  return [...pastReceipts(venue, day), ...own]
}

/** What the printer has printed since its last daily report. */
export function printedSinceReport(venue: Venue): Receipt[] {
  const { receipts, closedAt } = printerOf(venue)
  return receipts.filter(({ paper }) => paper && new Date(paper.at) >= closedAt)
}
