/*
 * Takes the money for one bill or for a whole party, and issues receipts ahead of payment. Closing
 * reads and checks a payment first, settles it next, reports the changed lines and ends the
 * session last. The session ends with its last unpaid line when bills are closed one by one, and
 * in any case when the whole party is closed.
 */
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { billOf, linesToPay, optionalBillOf } from './bills.ts'
import { linesChanged, record } from '../changes.ts'
import {
  checkMethod,
  methodOf,
  payableLines,
  readPayment,
  settle,
  type PaymentBody,
} from './payments.ts'
import { issueReceipt, joinSummaries } from './receipts.ts'
import type { TableSession } from '../records.ts'
import { runningSession } from '../service.ts'
import { endSession } from '../tables/sessionEnd.ts'

interface BillBody extends PaymentBody {
  billNo?: unknown
}

/** The bills with something to pay; the party as a whole when it isn't split. */
function billsToPay(session: TableSession): (number | undefined)[] {
  const lines = linesToPay(session)
  // With nothing left to pay the list is empty, so closing takes no money and needs no payment
  // method.
  if (session.splitCount === 0) return lines.length ? [undefined] : []
  if (lines.some(({ billNo }) => !billNo)) throw new Refusal(409, 'ORDER_UNASSIGNED_HINT')
  // Lines on bills 3, 1 and 3 give [1, 3]. The order matters, as the first bill carries the
  // promised tip. The zeros only satisfy the types: lines without a bill were refused above.
  return [...new Set(lines.map(({ billNo }) => billNo))].sort((a = 0, b = 0) => a - b)
}

export const closingEndpoints: Endpoint[] = [
  staff('GET', '/sessions/pay-config', () => ({ blik: true })),

  staff<PaymentBody>('PATCH', '/sessions/:id/payment-method', (call) => {
    const session = runningSession(call.venue, call.params.id)
    session.paymentMethod = methodOf(call.body.method)
    linesChanged(call, session)
  }),

  staff<BillBody>('POST', '/sessions/:id/issue-receipt', (call) => {
    const { venue, body } = call
    const session = runningSession(venue, call.params.id)
    const billNo = optionalBillOf(session, body.billNo)
    const lines = payableLines(venue, session, billNo)
    const method = methodOf(body.method)
    checkMethod(venue, method)
    // The method is remembered for the bill it was named for, or for the session when the receipt
    // covers the whole party.
    if (billNo === undefined) session.paymentMethod = method
    else if (method) session.billMethods[billNo] = method
    issueReceipt(call, session, lines, method)
    linesChanged(call, session)
  }),

  staff<BillBody>('PATCH', '/sessions/:id/close-bill', (call) => {
    const session = runningSession(call.venue, call.params.id)
    const billNo = billOf(session, call.body.billNo)
    const payment = readPayment(call.venue, session, call.body, billNo)
    const receipt = joinSummaries(settle(call, session, payment, 'bill_closed'))
    // Looks at the whole session, so a line that no bill has yet keeps the party open.
    const sessionClosed = linesToPay(session).length === 0
    linesChanged(call, session)
    if (sessionClosed) {
      record(call, session, 'closed')
      endSession(call, session)
    }
    return { receipt, sessionClosed }
  }),

  staff<PaymentBody>('PATCH', '/sessions/:id/close', (call) => {
    const session = runningSession(call.venue, call.params.id)
    const bills = billsToPay(session)
    // One cash amount can't be divided among several bills. With a single bill left to pay, mixed
    // is fine.
    if (call.body.method === 'mixed' && bills.length > 1) throw new Refusal(409, 'MIXED_CLOSE_BILL')
    // Read before anything is settled: either every bill is paid, or none.
    const payments = bills.map((billNo, index) => {
      // What a party promised goes once, with its first bill.
      const tipAmount = index === 0 ? (call.body.tipAmount ?? session.tipAmount) : 0
      // A tip of 0 from the waiter overrides the promise; only a missing one falls back to it. The
      // later bills get an explicit 0, so none of them takes the tip again.
      return readPayment(call.venue, session, { ...call.body, tipAmount }, billNo)
    })
    const isSplit = session.splitCount > 0
    const receipts = payments.flatMap((payment) =>
      settle(call, session, payment, isSplit ? 'bill_closed' : 'closed'),
    )
    // An unsplit payment is settled as 'closed' already. Split bills are settled as 'bill_closed',
    // and an empty list settles nothing, so those two need their own entry.
    if (isSplit || payments.length === 0) record(call, session, 'closed')
    linesChanged(call, session)
    endSession(call, session)
    return { receipts }
  }),
]
