import { sumMoney } from '../../../src/core/money.ts'
import { serviceCharge } from '../../../src/waiter/bills/sessionBills.ts'
import { orderTotal } from '../../../src/waiter/orderLines.ts'
import { printerOf } from '../../fiscal/printer.ts'
import type { Venue } from '../../server/world.ts'
import { isTakeout, takeoutTotal } from '../../takeout/orders.ts'
import { chargesOf } from './charges.ts'
import type { SessionLine, TableSession } from '../records.ts'

/**
 * What a party pays in all, paid or not, as its receipts say it: no tip, but every charge. Whose
 * order is cancelled pays nothing.
 */
export function sessionTotal(venue: Venue, session: TableSession): number {
  if (session.status === 'cancelled') return 0
  if (isTakeout(session)) return takeoutTotal(session)
  const { lines } = session
  const open = lines.filter(({ receiptNo }) => receiptNo === undefined)
  const bills = [...new Set(open.map(({ billNo }) => billNo))]
  const { serviceChargePct } = chargesOf(venue)
  const services = bills.map((bill) =>
    serviceCharge(orderTotal(open.filter(({ billNo }) => billNo === bill)), serviceChargePct),
  )
  return sumMoney([orderTotal(lines), ...services, ...printedService(venue, lines)])
}

/** What was charged when a receipt came out stays, whatever the venue charges by now. */
function printedService(venue: Venue, lines: readonly SessionLine[]): number[] {
  const numbers = new Set(lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  if (!numbers.size) return []
  return printerOf(venue)
    .receipts.filter(({ number }) => numbers.has(number))
    .flatMap(({ items }) => items.filter(({ markup }) => markup).map(({ value }) => value))
}
