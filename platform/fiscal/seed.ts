/*
 * Rebuilds the receipts of past orders and current table sessions from the receipt numbers that
 * their lines carry. Lines of one session that share a number become one receipt, and its content,
 * payment and paper are worked out from those lines and the session. Nothing is stored here, so a
 * call derives the receipts anew.
 */
import type { PaymentMethod } from '../../src/waiter/records.ts'
import type { Venue } from '../server/world.ts'
import { pastOrdersOf } from '../service/history/pastOrders.ts'
import { paidBy, receiptContent, takeoutFees } from '../service/payment/receiptContent.ts'
import type { SessionLine, TableSession } from '../service/records.ts'
import { firstReceiptsOf } from '../service/seed/firstGuests.ts'
import { serviceOf } from '../service/service.ts'
import { cashiersOf } from './cashiers.ts'
import type { Receipt } from './receiptRecord.ts'

/** Of the last receipt before the evening's first new one. */
export const lastNumber = 1046
/**
 * Paired with the number above: receipt 1046 came out on paper 2210, so paper numbers run 1164
 * ahead and receipt 1042 gets paper 2206. Changing one of the two alone shifts them.
 */
export const lastPaperNo = 2210

/** Before yesterday evening's first receipt, the venue sold without a printer. */
const firstOnPaper = (venue: Venue) => 1031 - firstReceiptsOf(venue)

/** Companies that asked for their number on the receipt: yesterday's first guests, and some of today. */
const yesterdaysBuyer = { buyerNip: '1234567819', buyerName: 'Zając i Wspólnicy sp. z o.o.' }
const todaysBuyer = { buyerNip: '9876543210', buyerName: 'Studio Kreska Anna Nowak' }

/** The papers that yesterday's and today's orders stand on, oldest first. */
export function seedReceipts(venue: Venue): Receipt[] {
  return [...pastOrdersOf(venue), ...serviceOf(venue).sessions]
    .flatMap((session) => receiptsOf(venue, session))
    .sort((a, b) => a.number - b.number)
}

export function receiptsOf(venue: Venue, session: TableSession): Receipt[] {
  // A line without a receipt number adds nothing, and the set keeps one entry for lines that share
  // a receipt.
  const numbers = new Set(session.lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  return [...numbers].map((number) => {
    const lines = session.lines.filter(({ receiptNo }) => receiptNo === number)
    return receiptOf(venue, session, number, lines)
  })
}

function receiptOf(
  venue: Venue,
  session: TableSession,
  number: number,
  lines: readonly SessionLine[],
): Receipt {
  const last = lines.at(-1)
  const { takeout, billMethods, paymentMethod, openedAt } = session
  // The last line's bill decides how the receipt was paid. A line without a bill number looks at
  // bill 0, and a bill without a method of its own falls back to the session's.
  const ofBill: PaymentMethod | undefined = billMethods[last?.billNo ?? 0]
  const payment = paidBy(ofBill ?? paymentMethod)
  const content = receiptContent(venue, session, lines, takeout && takeoutFees(takeout))
  const receiptNo = String(lastPaperNo - lastNumber + number)
  const createdAt = last?.paidAt ?? last?.createdAt ?? openedAt
  const issuedByName = last?.takenBy
  const first = firstOnPaper(venue)
  // Numbers below the first paper receipt or above 1046 exist only as a picture: 1046 still has
  // its paper, 1047 gets a null paper number.
  const isPicture = number < first || number > lastNumber
  return {
    id: `receipt-${number}`,
    number,
    ...content,
    ...payment,
    status: 'printed',
    ...(isPicture
      ? { isPicture, receiptNo: null }
      : { receiptNo, paper: { no: receiptNo, at: createdAt } }),
    createdAt,
    issuedByName,
    issuedById: cashiersOf(venue).get(issuedByName ?? ''),
    cash: payment.paidMethod === 'cash' ? content.total : 0,
    ...(number === first && yesterdaysBuyer),
    ...(number === 1042 && todaysBuyer),
  }
}
