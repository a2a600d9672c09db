/*
 * Takes BLIK payments at the table and plays the bank that answers them. A staff call fixes the
 * lines, tip and amount in a waiting payment, puts it in the venue's list and returns its id at
 * once; the outcome is then read by that id. Timers and the two bank simulations both answer
 * through the same function, so the first answer decides, and only a settled one pays the lines.
 */
import { sumMoney } from '../../../src/core/money.ts'
import { isBlikCode } from '../../../src/payment/blikCode.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import type { EventType } from '../../server/eventHub.ts'
import { sim, type Simulation } from '../../server/simulation.ts'
import { newId } from '../../server/world.ts'
import { optionalBillOf } from './bills.ts'
import { blikPaymentsOf, type BlikPayment } from './blikPayments.ts'
import { linesChanged, type Change } from '../changes.ts'
import { dueFor, payableLines, settle, tipOf } from './payments.ts'
import { runningSession } from '../service.ts'

/**
 * Both delays are in milliseconds and run from the moment the payment is made.
 */
const answerAfter = 4000
const lapseAfter = 60_000

/** The bank's answer. Only the first one counts: money that comes later goes back to the guest. */
function answer(change: Change, payment: BlikPayment, status: 'settled' | 'failed') {
  if (payment.status !== 'waiting') return
  // Once the status is no longer 'waiting', checkNotBeingPaid lets go of the lines, after a
  // refusal as well as after a payment.
  payment.status = status
  if (status === 'failed') return
  settle(change, payment.session, payment, 'bill_closed')
  linesChanged(change, payment.session)
}

/** What this code's guest does: 0 at its end never answers, 9 refuses, any other confirms. */
function askGuest(change: Change, payment: BlikPayment, code: string) {
  // With unref, a pending answer doesn't keep the process running.
  const later = (status: 'settled' | 'failed', delay: number) =>
    setTimeout(() => answer(change, payment, status), delay).unref()
  if (!code.endsWith('0')) later(code.endsWith('9') ? 'failed' : 'settled', answerAfter)
  // The lapse is set for every code. 123456 is settled after 4 seconds, so its lapse at 60 finds
  // nothing waiting; 123450 gets no other answer and fails then.
  later('failed', lapseAfter)
}

interface BlikBody {
  code?: unknown
  billNo?: unknown
  tipAmount?: unknown
}

export const bankEndpoints: Endpoint[] = [
  staff<BlikBody>('POST', '/sessions/:id/blik', (call) => {
    const { world, venue, user, body } = call
    const session = runningSession(venue, call.params.id)
    const billNo = optionalBillOf(session, body.billNo)
    const { code } = body
    if (!isBlikCode(code)) throw new Refusal(400, 'BLIK_CODE_INVALID')
    const lines = payableLines(venue, session, billNo)
    const tip = tipOf(venue, body.tipAmount)
    const payment: BlikPayment = {
      id: newId(),
      session,
      billNo,
      lines,
      method: 'blik',
      tip,
      amount: sumMoney([dueFor(venue, lines), tip]),
      status: 'waiting',
    }
    // From here on the lines are held: closing, moving or discounting them is refused until an
    // answer comes.
    blikPaymentsOf(venue).push(payment)
    // The answer comes when this call is long over.
    const publish = (type: EventType, data?: unknown) =>
      world.events.publish(type, data, { venueId: venue.id })
    askGuest({ world, venue, user, publish }, payment, code)
    return { paymentId: payment.id }
  }),

  staff('GET', '/sessions/payments/:id', ({ venue, params }) => {
    const payment = blikPaymentsOf(venue).find(({ id }) => id === params.id)
    if (!payment) throw new Refusal(404, 'NOT_FOUND')
    return { status: payment.status }
  }),
]

/** The bank's answer to the last BLIK payment comes now: at once, late, or once more. */
function bankAnswers(status: 'settled' | 'failed') {
  return (call: Change) => {
    const payment = blikPaymentsOf(call.venue).at(-1)
    if (!payment) throw new Refusal(404, 'No BLIK payment yet')
    answer(call, payment, status)
    // The status is the one the payment holds now, not the one asked for: settling a lapsed
    // payment still answers 'failed'.
    return { amount: payment.amount, status: payment.status }
  }
}

export const bankSimulations: Simulation[] = [
  sim('/bank/settle', bankAnswers('settled')),
  sim('/bank/fail', bankAnswers('failed')),
]
