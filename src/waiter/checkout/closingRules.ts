import type { LabelKey } from '@/core/i18n/labels'
import { isSplit, linesOfBill, listedBills } from '../bills/sessionBills'
import { isOpenLine, isUnpaidLine } from '../orderLines'
import type { SessionOrder } from '../records'
import type { PayMethod } from './methods'

/** Something was ordered, and all of it is paid or cancelled: the party can go. */
export function nothingToPay({ status, orderTotal, items }: SessionOrder): boolean {
  return status === 'seated' && orderTotal !== 0 && !items.some(isUnpaidLine)
}

interface Choices {
  /** Of the party as a whole. */
  method?: PayMethod
  methodOf: (billNo: number) => PayMethod | undefined
  /** A printed receipt names the way of payment. */
  prints: boolean
}

/** The one way in which everybody pays, if there is one. */
export function commonMethod(
  order: SessionOrder,
  { method, methodOf }: Choices,
): PayMethod | undefined {
  if (!isSplit(order)) return method
  const bills = listedBills(order).filter(({ lines }) => lines.length)
  const [first, ...others] = new Set(bills.map(({ billNo }) => methodOf(billNo)))
  if (!bills.length) return method
  return others.length ? undefined : first
}

/** Why not everything can be paid at once; nothing when it can. */
export function closingObstacle(order: SessionOrder, choices: Choices): LabelKey | undefined {
  if (order.items.some(isOpenLine)) return 'ORDER_HAS_UNDELIVERED'
  if (!isSplit(order)) return undefined
  if (linesOfBill(order.items).length) return 'ORDER_UNASSIGNED_HINT'
  const bills = listedBills(order).filter(({ lines }) => lines.length)
  if (bills.some(({ billNo }) => choices.methodOf(billNo) === 'mixed')) return 'MIXED_CLOSE_BILL'
  if (!choices.prints || !bills.length || commonMethod(order, choices)) return undefined
  // The last bill has no others to agree with.
  return bills.length > 1 ? 'PAY_ALL_NEEDS_SAME' : 'PAY_HOW_FIRST'
}
