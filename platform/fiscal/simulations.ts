import { sim, type Simulation } from '../server/simulation.ts'
import { failReceipt, printerOf } from './printer.ts'

export const fiscalSimulations: Simulation[] = [
  sim<{ errorKey?: string }>('/printer/fail', ({ venue, body, publish }) => {
    const { number } = failReceipt(venue)
    publish('fiscal.receipt_failed', { number, errorKey: body.errorKey ?? 'FISCAL_ERR_PAPER' })
  }),

  /** There is paper again, and everything that waited comes out. */
  sim('/printer/recover', ({ venue, publish }) => {
    const printer = printerOf(venue)
    for (const { number } of printer.waiting) publish('fiscal.receipt_recovered', { number })
    printer.waiting = []
  }),

  sim<{ alerts: { kind: string }[] }>('/printer/health', ({ venue, body }) => {
    printerOf(venue).alerts = body.alerts
  }),
]
