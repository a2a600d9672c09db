import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { checkRunsVenue } from '../venue/access.ts'
import { changeChannels, channelsOf } from '../venue/channels.ts'

interface ReceiptLine {
  qty: number
  name: string
  /** In złoty, the whole line. */
  value: number
  plu: string | null
}

export interface Receipt {
  id: string
  number: number
  total: number
  items: ReceiptLine[]
  /**
   * "waiting": sold, but not printed yet, because the printer is out of paper, switched off or
   * busy. "plu": punched on a separate till.
   */
  status: 'printed' | 'waiting' | 'plu'
}

/** Something that the printer's owner should have looked after; its other fields go by its kind. */
export interface PrinterAlert {
  kind: string
  [detail: string]: unknown
}

interface Printer {
  lastNumber: number
  receipts: Receipt[]
  alerts: PrinterAlert[]
  /** Label of what keeps it from printing. */
  fault?: string
}

export const printerOf = stateOf((_venue: Venue): Printer => ({
  lastNumber: 1046,
  receipts: [],
  alerts: [],
}))

export function nextReceiptNumber(venue: Venue): number {
  return ++printerOf(venue).lastNumber
}

interface Printing {
  venue: Venue
  publish(type: string, data?: unknown): void
}

/** The sale stands whatever the printer does: a receipt that fails to come out waits for it. */
export function printReceipt(
  { venue, publish }: Printing,
  receipt: Pick<Receipt, 'number' | 'total' | 'items'>,
) {
  const { fault, receipts } = printerOf(venue)
  const { fiscalMode, fiscalEmergency } = channelsOf(venue)
  const prints = !fault && !fiscalEmergency
  const status = fiscalMode === 'plu' ? 'plu' : prints ? 'printed' : 'waiting'
  receipts.push({ id: newId(), status, ...receipt })
  if (status !== 'waiting') return
  publish('fiscal.pending_changed')
  if (fault) publish('fiscal.receipt_failed', { number: receipt.number, errorKey: fault })
}

export function waitingReceipts(venue: Venue): Receipt[] {
  return printerOf(venue).receipts.filter(({ status }) => status === 'waiting')
}

export const printerEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/pending', ({ venue }) => ({ count: waitingReceipts(venue).length })),

  staff('GET', '/fiscal/receipts/to-punch', ({ venue }) =>
    waitingReceipts(venue).map((receipt) => ({
      ...receipt,
      missingPlu: receipt.items.filter(({ plu }) => plu === null).length,
    })),
  ),

  staff('POST', '/fiscal/receipts/:id/punched', ({ venue, params, publish }) => {
    const receipt = waitingReceipts(venue).find(({ id }) => id === params.id)
    if (!receipt) throw new Refusal(409, 'FEMG_PUNCH_REFUSED')
    receipt.status = 'plu'
    publish('fiscal.pending_changed')
  }),

  staff('GET', '/fiscal/posnet/health', ({ venue }) => ({ alerts: printerOf(venue).alerts })),

  staff<{ on: boolean }>('POST', '/venue/fiscal-emergency', (call) => {
    checkRunsVenue(call)
    const on = call.body.on === true
    const byName = on ? call.user.firstName : null
    changeChannels(call.venue, {
      fiscalEmergency: on,
      fiscalEmergencySince: on ? new Date().toISOString() : null,
      fiscalEmergencyBy: byName,
    })
    call.publish('fiscal.emergency', { on })
    return { on, byName }
  }),

  ...['/fiscal/device/drawer', '/fiscal/posnet/drawer'].map((path) =>
    staff('POST', path, ({ venue }) => {
      if (!channelsOf(venue).drawerAvailable) throw new Refusal(409, 'FISCAL_ERR_ADDRESS_MISSING')
    }),
  ),
]
