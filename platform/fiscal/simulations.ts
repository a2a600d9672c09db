import { sim, type Simulation } from '../server/simulation.ts'
import {
  nextReceiptNumber,
  printerOf,
  printReceipt,
  waitingReceipts,
  type PrinterAlert,
} from './printer.ts'

export const fiscalSimulations: Simulation[] = [
  /** A guest has paid and the receipt doesn't come out; nor does any other until it recovers. */
  sim<{ errorKey?: string }>('/printer/fail', (call) => {
    printerOf(call.venue).fault = call.body.errorKey ?? 'FISCAL_ERR_PAPER'
    const items = [
      { qty: 2, name: 'Żurek', value: 44, plu: '101' },
      { qty: 1, name: 'Pierogi ruskie', value: 32, plu: null },
    ]
    printReceipt(call, { number: nextReceiptNumber(call.venue), total: 76, items })
  }),

  /** There is paper again, and everything that waited comes out. */
  sim('/printer/recover', ({ venue, publish }) => {
    printerOf(venue).fault = undefined
    for (const receipt of waitingReceipts(venue)) {
      receipt.status = 'printed'
      publish('fiscal.receipt_recovered', { number: receipt.number })
    }
  }),

  sim<{ alerts?: PrinterAlert[] }>('/printer/health', ({ venue, body }) => {
    printerOf(venue).alerts = body.alerts ?? [{ kind: 'memory', freeKb: 512 }]
  }),

  /** Every receipt of the evening, the paper that came out and the paper that still has to. */
  sim('/printer/receipts', ({ venue }) => printerOf(venue).receipts),
]
