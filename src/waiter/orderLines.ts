import { roundMoney, sumMoney } from '../core/money'
import type { OrderLine, OrderLineStatus } from './records'

type Priced = Pick<OrderLine, 'qty' | 'unitPrice' | 'discountMinor'>

/** What a line costs after its discount. */
export function lineValue({ qty, unitPrice, discountMinor }: Priced): number {
  return roundMoney(unitPrice * qty - discountMinor / 100)
}

/** The line isn't at the guest yet; until it is, there is no receipt and no payment. */
export function isOpenLine({ status }: { status: OrderLineStatus }): boolean {
  return status !== 'served' && status !== 'cancelled'
}

export function isUnpaidLine({ status, paidAt }: Pick<OrderLine, 'status' | 'paidAt'>): boolean {
  return status !== 'cancelled' && !paidAt
}

/** What is still to pay for these lines. */
export function amountDue(lines: readonly OrderLine[]): number {
  return sumMoney(lines.filter(isUnpaidLine).map(lineValue))
}

/** What was ordered, paid or not: without it "all paid" would look like "nothing ordered". */
export function orderTotal(lines: readonly OrderLine[]): number {
  return sumMoney(lines.filter(({ status }) => status !== 'cancelled').map(lineValue))
}
