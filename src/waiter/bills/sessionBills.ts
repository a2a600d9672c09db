import { roundMoney, sumMoney } from '../../core/money'
import { amountDue, isOpenLine, isUnpaidLine } from '../orderLines'
import type { OrderLine, SessionOrder } from '../records'

/** Each seat pays for itself. At the bar everybody has a stool, and so an order, of their own. */
export function isSplit({ splitCount, objectType }: SessionOrder): boolean {
  return splitCount > 0 && objectType === 'table'
}

/** What is still to pay on a bill; without a number, what nobody has taken yet. */
export function linesOfBill<Line extends OrderLine>(lines: readonly Line[], billNo?: number) {
  return lines.filter((line) => isUnpaidLine(line) && line.billNo === billNo)
}

/** One of the bills that a party's order is split into. */
export interface SessionBill {
  billNo: number
  /** The guest's name, if a waiter has written one on the bill. */
  name: string
  lines: OrderLine[]
  total: number
  isPaid: boolean
  receiptOut: boolean
  /** Something on it isn't at the guest yet, so it can't be paid. */
  isBlocked: boolean
}

/** The bills that anybody still has to do with, by number. */
export function listedBills(order: SessionOrder): SessionBill[] {
  if (!isSplit(order)) return []
  return Array.from({ length: order.splitCount }, (_, index) => billOf(order, index + 1)).filter(
    ({ isPaid, lines }) => !isPaid || lines.length > 0,
  )
}

function billOf(order: SessionOrder, billNo: number): SessionBill {
  const lines = linesOfBill(order.items, billNo)
  return {
    billNo,
    name: order.billNames[billNo] ?? '',
    lines,
    total: amountDue(lines),
    isPaid: order.closedBills.includes(billNo),
    receiptOut: order.issuedBills.includes(billNo),
    isBlocked: lines.some(isOpenLine),
  }
}

/** A line that stands on a printed receipt can't be discounted any more. */
export function isOnReceipt(order: SessionOrder, { billNo }: OrderLine): boolean {
  return billNo && isSplit(order) ? order.issuedBills.includes(billNo) : order.receiptIssued
}

/** What the venue adds to an amount for its service. */
export function serviceCharge(amount: number, percent: number): number {
  return percent > 0 ? roundMoney((amount * percent) / 100) : 0
}

/**
 * The service charge of everything still to pay. Bills are paid one by one, each with its own
 * rounded charge, and what the party owes is their sum.
 */
export function orderServiceCharge(order: SessionOrder): number {
  const { items, serviceChargePct } = order
  const shares = isSplit(order)
    ? [linesOfBill(items), ...listedBills(order).map(({ lines }) => lines)]
    : [items]
  return sumMoney(shares.map((lines) => serviceCharge(amountDue(lines), serviceChargePct)))
}
