import type { FiscalReceipt, PrinterHealthAlert, ReceiptLine } from '../../src/fiscal/records.ts'
import type { PaymentMethod } from '../../src/waiter/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import { changeChannels, channelsOf } from '../venue/channels.ts'
import { management } from '../venue/rights.ts'

/** A receipt with all that lists, corrections and the cash report read off it. */
export interface Receipt extends Omit<FiscalReceipt, 'status' | 'canCopy'> {
  /**
   * "waiting": sold, but not printed yet, because the printer is out of paper, switched off or
   * busy.
   */
  status: 'printed' | 'waiting' | 'plu' | 'emerg'
  /** How the guests pay; the printer only tells cash from all else. */
  method?: PaymentMethod
  issuedById?: string
  issuedByName?: string
  /** What went into the drawer for it, once it was paid: of a mixed payment, the cash in it. */
  cash: number
  items: ReceiptLine[]
}

/** What a sale says of its receipt; the rest is up to the printer. */
type ReceiptOfSale = Omit<
  Receipt,
  'id' | 'status' | 'receiptNo' | 'createdAt' | 'errorKey' | 'correctedGrosze' | 'cash'
>

interface Printer {
  lastNumber: number
  /** The printer numbers what it prints, whatever the system calls it. */
  printed: number
  receipts: Receipt[]
  alerts: PrinterHealthAlert[]
  /** Label of what keeps it from printing. */
  fault?: string
}

export const printerOf = stateOf((_venue: Venue): Printer => ({
  lastNumber: 1046,
  printed: 2210,
  receipts: [],
  alerts: [],
}))

export function nextReceiptNumber(venue: Venue): number {
  return ++printerOf(venue).lastNumber
}

/** The sale stands whatever the printer does: a receipt that fails to come out waits for it. */
export function printReceipt({ venue, publish }: Change, sale: ReceiptOfSale) {
  const { fault, receipts } = printerOf(venue)
  const { fiscalMode, fiscalEmergency } = channelsOf(venue)
  const receipt: Receipt = {
    ...sale,
    id: newId(),
    status: fiscalMode === 'plu' ? 'plu' : 'waiting',
    receiptNo: null,
    createdAt: new Date().toISOString(),
    correctedGrosze: 0,
    cash: 0,
  }
  receipts.push(receipt)
  if (receipt.status === 'plu') return
  if (!fault && !fiscalEmergency) return comesOut(venue, receipt)
  receipt.errorKey = fault
  publish('fiscal.pending_changed')
  if (fault) publish('fiscal.receipt_failed', { number: receipt.number, errorKey: fault })
}

/** There is paper, and the receipt is on it. */
export function comesOut(venue: Venue, receipt: Receipt) {
  const receiptNo = String(++printerOf(venue).printed)
  Object.assign(receipt, { status: 'printed', receiptNo, errorKey: undefined })
}

export function waitingReceipts(venue: Venue): Receipt[] {
  return printerOf(venue).receipts.filter(({ status }) => status === 'waiting')
}

export const printerEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/pending', ({ venue }) => ({ count: waitingReceipts(venue).length })),

  staff('GET', '/fiscal/receipts/to-punch', ({ venue }) =>
    waitingReceipts(venue).map((receipt) => ({
      ...receipt,
      missingPlu: receipt.items.filter(({ plu, markup }) => !plu && !markup).length,
    })),
  ),

  staff('POST', '/fiscal/receipts/:id/punched', ({ venue, params, publish }) => {
    const receipt = waitingReceipts(venue).find(({ id }) => id === params.id)
    if (!receipt) throw new Refusal(409, 'FEMG_PUNCH_REFUSED')
    receipt.status = 'emerg'
    publish('fiscal.pending_changed')
  }),

  staff('GET', '/fiscal/posnet/health', ({ venue }) => ({ alerts: printerOf(venue).alerts })),

  management<{ on: boolean }>(
    'POST',
    '/venue/fiscal-emergency',
    ({ body, user, venue, publish }) => {
      const on = body.on === true
      const byName = on ? user.firstName : null
      changeChannels(venue, {
        fiscalEmergency: on,
        fiscalEmergencySince: on ? new Date().toISOString() : null,
        fiscalEmergencyBy: byName,
      })
      publish('fiscal.emergency', { on })
      return { on, byName }
    },
  ),

  ...['/fiscal/device/drawer', '/fiscal/posnet/drawer'].map((path) =>
    staff('POST', path, ({ venue }) => {
      if (!channelsOf(venue).drawerAvailable) throw new Refusal(409, 'FISCAL_ERR_ADDRESS_MISSING')
    }),
  ),
]
