import type { PrinterHealthAlert } from '../../src/fiscal/records.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { changeSettings } from '../venue/settings.ts'
import { invoiceSimulations } from './invoices/sales.ts'
import { comesOut, nextReceiptNumber, printerOf, printReceipt, waitingReceipts } from './printer.ts'
import { lastNumber } from './seed.ts'

export const fiscalSimulations: Simulation[] = [
  ...invoiceSimulations,

  /** A guest has paid and the receipt doesn't come out; nor does any other until it recovers. */
  sim<{ errorKey?: string }>('/printer/fail', (call) => {
    printerOf(call.venue).fault = call.body.errorKey ?? 'FISCAL_ERR_PAPER'
    const soup = { qty: 2, name: 'Żurek', unitPrice: 22, value: 44, plu: '101' }
    const dumplings = { qty: 1, name: 'Pierogi ruskie', unitPrice: 32, value: 32, plu: null }
    printReceipt(call, {
      number: nextReceiptNumber(call.venue),
      source: 'table',
      tableLabel: '5',
      paidMethod: 'card',
      total: 76,
      items: [soup, dumplings].map((line) => ({
        ...line,
        id: newId(),
        discount: 0,
        vatCode: 'B',
      })),
    })
  }),

  /** There is paper again, and everything that waited comes out, unless somebody has to ask for it. */
  sim<{ byHand?: boolean }>('/printer/recover', ({ venue, body, publish }) => {
    printerOf(venue).fault = undefined
    if (body.byHand) return
    for (const receipt of waitingReceipts(venue)) {
      comesOut(venue, receipt)
      publish('fiscal.receipt_recovered', { number: receipt.number })
    }
    publish('fiscal.pending_changed')
  }),

  sim<{ alerts?: PrinterHealthAlert[] }>('/printer/health', ({ venue, body }) => {
    printerOf(venue).alerts = body.alerts ?? [{ kind: 'memory', freeKb: 512 }]
  }),

  /** It is of this make, prints for the tax office or only for practice, and is low on paper. */
  sim<{ brand?: 'novitus' | 'posnet' | 'posnet_emu'; fiscal?: boolean; paperLow?: boolean }>(
    '/printer/family',
    ({ venue, body }) => {
      const { brand, ...state } = body
      if (brand) changeSettings(venue, { fiscalPrinterModel: brand })
      Object.assign(printerOf(venue), state)
    },
  ),

  /** The receipts since the evening began, the paper that came out and the paper that still has to. */
  sim('/printer/receipts', ({ venue }) =>
    printerOf(venue).receipts.filter(({ number }) => number > lastNumber),
  ),
]
