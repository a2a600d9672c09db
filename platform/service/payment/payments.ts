import { serviceCharge } from '../../../src/waiter/bills/sessionBills.ts'
import { amountDue, isOpenLine } from '../../../src/waiter/orderLines.ts'
import type { PaymentMethod, ReceiptSummary } from '../../../src/waiter/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { Refusal } from '../../server/endpoint.ts'
import { choiceOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { channelsOf } from '../../venue/channels.ts'
import { checkNotBeingPaid } from './blikPayments.ts'
import { linesToPay } from './bills.ts'
import { record, type Change } from '../changes.ts'
import { chargesOf } from './charges.ts'
import { issueReceipt, notePayment, receiptSummaries } from './receipts.ts'
import type { SessionLine, TableSession } from '../records.ts'

/** Money for one bill, or for all that the party still has to pay. */
export interface Payment {
  billNo?: number
  lines: SessionLine[]
  method?: PaymentMethod
  /** The cash in a mixed payment; the card pays the rest. */
  cashAmount?: number
  tip: number
}

export interface PaymentBody {
  method?: unknown
  cashAmount?: unknown
  tipAmount?: unknown
}

/** What the guests owe for these lines, without a tip. */
export function dueFor(venue: Venue, lines: readonly SessionLine[]): number {
  const value = amountDue(lines)
  return sumMoney([value, serviceCharge(value, chargesOf(venue).serviceChargePct)])
}

/** The lines that a receipt or payment is for: all of them are with the guests by now. */
export function payableLines(venue: Venue, session: TableSession, billNo?: number): SessionLine[] {
  const lines = linesToPay(session, billNo)
  if (lines.length === 0) throw new Refusal(409, 'ORDER_PAID_ALREADY')
  if (lines.some(isOpenLine)) throw new Refusal(409, 'ORDER_HAS_UNDELIVERED')
  checkNotBeingPaid(venue, lines)
  return lines
}

export function methodOf(value: unknown): PaymentMethod | undefined {
  return value === undefined ? undefined : choiceOf(value, ['cash', 'card', 'blik', 'mixed'])
}

/** A receipt from the venue's printer says how it is paid, so that has to be known first. */
export function checkMethod(venue: Venue, method: PaymentMethod | undefined) {
  if (!method && channelsOf(venue).fiscalMode === 'printer') throw new Refusal(409, 'PAY_HOW_FIRST')
}

/** Reads what a waiter took from a guest. */
export function readPayment(
  venue: Venue,
  session: TableSession,
  body: PaymentBody,
  billNo?: number,
): Payment {
  const lines = payableLines(venue, session, billNo)
  // What a guest promised is part of the sum, unless the waiter says otherwise.
  const promised = billNo === undefined ? session.tipAmount : undefined
  const tip = tipOf(venue, body.tipAmount ?? promised)
  const hasReceipt = lines.some(({ receiptNo }) => receiptNo !== undefined)
  const onReceipt = billNo === undefined ? session.paymentMethod : session.billMethods[billNo]
  const method = methodOf(body.method) ?? (hasReceipt ? onReceipt : undefined)
  if (!hasReceipt) checkMethod(venue, method)
  if (method !== 'mixed') return { billNo, lines, method, tip }

  const cashAmount = Number(body.cashAmount)
  if (!(cashAmount > 0 && cashAmount < sumMoney([dueFor(venue, lines), tip]))) {
    throw new Refusal(400, 'MIXED_AMOUNT_INVALID')
  }
  return { billNo, lines, method, cashAmount, tip }
}

/** What comes as a tip where the service is charged is that charge, which is due anyway. */
export function tipOf(venue: Venue, value: unknown): number {
  const isTip = typeof value === 'number' && value > 0 && chargesOf(venue).serviceChargePct === 0
  return isTip ? roundMoney(value) : 0
}

/** The money is there: the lines are paid, and those without a receipt get one. */
export function settle(
  change: Change,
  session: TableSession,
  payment: Payment,
  event: 'bill_closed' | 'closed',
): ReceiptSummary[] {
  const { billNo, lines, method, tip } = payment
  const amount = dueFor(change.venue, lines)
  issueReceipt(change, session, lines, method)
  const cash = method === 'cash' ? amount : (payment.cashAmount ?? 0)
  notePayment(change.venue, lines, method, cash)
  const receipts = receiptSummaries(change.venue, session, lines)
  const paidAt = new Date().toISOString()
  for (const line of lines) line.paidAt = paidAt
  if (billNo !== undefined) {
    session.closedBills = [...new Set([...session.closedBills, billNo])]
    if (method) session.billMethods[billNo] = method
  }
  if (tip > 0) {
    session.tipsPaid = sumMoney([session.tipsPaid, tip])
    session.tipsTakenById = change.user?.id
    session.tipAmount = undefined
  }
  record(change, session, event, { amount, detail: JSON.stringify(paymentDetail(payment, amount)) })
  return receipts
}

/** For the day's history. */
function paymentDetail({ billNo, method, cashAmount, tip }: Payment, amount: number) {
  return {
    bill: billNo,
    method: method === 'cash' || method === 'mixed' ? undefined : method,
    tip: tip || undefined,
    cash: cashAmount,
    card: cashAmount && roundMoney(amount + tip - cashAmount),
  }
}
