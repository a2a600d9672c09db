import { Refusal } from '../../server/endpoint.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import type { Payment } from './payments.ts'
import type { SessionLine, TableSession } from '../records.ts'

/** A guest confirms the payment in their bank's application, refuses it, or lets it lapse. */
export interface BlikPayment extends Payment {
  id: string
  session: TableSession
  amount: number
  status: 'waiting' | 'settled' | 'failed'
}

export const blikPaymentsOf = stateOf((_venue: Venue): BlikPayment[] => [])

/** While the bank asks the guest, nobody else may be paid for these lines or change them. */
export function checkNotBeingPaid(venue: Venue, lines: readonly SessionLine[]) {
  const isBeingPaid = blikPaymentsOf(venue).some(
    (payment) => payment.status === 'waiting' && payment.lines.some((line) => lines.includes(line)),
  )
  if (isBeingPaid) throw new Refusal(409, 'PAY_BLIK_WAITING')
}
